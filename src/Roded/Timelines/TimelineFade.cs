using System;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>Lets everything fade.</summary>
public sealed class TimelineFade : TimelineRendererUpdater
{
    /// <summary>The alpha that everything has by now; -1 when it isn't known.</summary>
    [NotAuthored]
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
        if (TargetAlpha == PreviousAlphaOverride)
        {
            return;
        }
        PreviousAlphaOverride = TargetAlpha;
        var light = Math.Clamp(TargetAlpha, 0, 1);
        Color Fade(Color color) => new(color.R, color.G, color.B, TargetAlpha);
        Paint(Fade, copiesMaterials: true, PremulAlpha ? _ => new Color(light, light, light, TargetAlpha) : Fade);
    }
}
