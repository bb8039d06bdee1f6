using System.Globalization;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>Counts from one number to another.</summary>
public class TimelineTextCounterUp : TimelineRendererUpdater
{
    public int InitialValue { get; set; }

    public int TargetValue { get; set; }

    protected virtual string FormatValue(int value) => value.ToString(CultureInfo.InvariantCulture);

    protected override void UpdateRenderers()
    {
    }
}
