namespace Roded.Timelines.AnimationHelpers;

/// <summary>Lets everything fade.</summary>
public sealed class TimelineFade : TimelineRendererUpdater
{
    public float PreviousAlphaOverride = -1;
    public float TargetAlpha;

    /// <summary>The materials want their colour multiplied by the alpha.</summary>
    public bool PremulAlpha;

    public float Alpha
    {
        get => TargetAlpha;
        set => TargetAlpha = value;
    }

    protected override void UpdateRenderers()
    {
    }
}
