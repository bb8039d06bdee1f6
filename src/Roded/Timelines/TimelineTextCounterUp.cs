/*
 * Shows a whole number between two limits in the listed texts, as an animated ratio says. The base
 * class finds the texts and calls UpdateRenderers; subclasses can change the look through
 * FormatValue.
 */
using System;
using System.Globalization;
using Engine.Objects;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>Counts from one number to another.</summary>
public class TimelineTextCounterUp : TimelineRendererUpdater
{
    [Authored]
    private float _ratio;

    private float _previousRatio;

    [Authored]
    public int InitialValue { get; set; }

    [Authored]
    public int TargetValue { get; set; }

    protected virtual string FormatValue(int value) => value.ToString(CultureInfo.InvariantCulture);

    protected override void OnCreated()
    {
        // Comes first, as it may find the texts that Write fills.
        base.OnCreated();
        Write(0);
    }

    protected override void UpdateRenderers()
    {
        if (_ratio != _previousRatio)
        {
            _previousRatio = _ratio;
            // Rounds up: from 0 to 10, a ratio of 0.25 gives 2.5 and shows 3.
            Write((int)MathF.Ceiling(InitialValue + Math.Clamp(_ratio, 0, 1) * (TargetValue - InitialValue)));
        }
    }

    private void Write(int value)
    {
        foreach (var text in Texts)
        {
            if (Alive(text))
            {
                text.Text = FormatValue(value);
            }
        }
    }
}
