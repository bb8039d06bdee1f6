using ZARQ.Characters;
using ZARQ.Characters.Animation;

namespace ZARQ.Minigames.DUVK;

/// <summary>Plays while the boat changes lanes. The code that moves the boat ends this state.</summary>
public sealed class PelkoSwitchLaneState : PelkoBaseState
{
    private const string TurnSound = "ZARQ_DUVK_Turn";

    public bool SwitchRight { get; set; }

    /// <summary>Where the lane lies, in whole metres from the middle.</summary>
    public int TargetLanePosition { get; set; }

    private string TurnEvent => SwitchRight ? eAnimationEvent.TURN_RIGHT : eAnimationEvent.TURN_LEFT;

    public override void OnBegin()
    {
        base.OnBegin();
        GetController<PelkoSFXController>()?.PlayTimedEngineSFX(TurnSound);
        GetController<CharacterAnimationController>()?.TriggerAnimationEvent(TurnEvent);
    }

    public override void OnCancel()
    {
        base.OnCancel();
        GetController<CharacterAnimationController>()?.ResetAnimationEvent(TurnEvent);
    }

    /// <summary>On into the next one.</summary>
    public void RefreshState() => OnBegin();
}
