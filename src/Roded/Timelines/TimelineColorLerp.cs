using Engine.Numbers;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>Leads everything from one colour to another.</summary>
public sealed class TimelineColorLerp : TimelineRendererUpdater
{
    public Color StartColor { get; set; }

    public Color EndColor { get; set; }

    public float Ratio { get; set; }

    protected override void UpdateRenderers()
    {
    }
}
