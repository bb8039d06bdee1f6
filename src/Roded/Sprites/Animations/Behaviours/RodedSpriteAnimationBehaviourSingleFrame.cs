namespace Roded.Sprites.Animations.Behaviours;

/// <summary>Shows the first picture, and that's it.</summary>
public sealed class RodedSpriteAnimationBehaviourSingleFrame() : RodedSpriteAnimationBehaviour(nameof(RodedSpriteAnimationWrapMode.Single))
{
    protected override int GetNextFrame(out bool animCompleted)
    {
        animCompleted = true;
        return 0;
    }
}
