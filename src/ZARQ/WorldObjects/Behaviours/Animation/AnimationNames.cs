namespace ZARQ.WorldObjects;

// The names that the animators of world objects use.

public static class AnimationStates
{
    public const string THROW_TREAT = "ThrowTreat";
}

public static class AnimationTriggers
{
    public const string IDLE = "Idle";
    public const string CALLOUT = "Callout";
    public const string TALK = "Talk";
    public const string GRATEFUL = "Grateful";
    public const string THROW_TREAT = "ThrowTreat";
    public const string CHEER = "Cheer";
    public const string HERO_MISSION_PAYOFF = "HeroMissionPayoff";
    public const string FOUND = "Found";
    public const string GOAL_COMPLETE_MISSION = "CompleteMission";
}

public static class AnimationParameters
{
    public const string BLEND = "Blend";
}

public static class AnimationCallbacks
{
    public const string THROW_TREAT = "ThrowTreat";
    public const string START_BLENDING = "StartBlending";
    public const string SUCCESS_REVEAL = "SuccessReveal";
    public const string SMOOTHIE_OUT = "SmoothieOut";
    public const string BLENDER_FAIL = "BlenderFail";
}
