/*
 * Adds to the button's values a delay and two switches for taps.
 */
using System.Collections;
using Roded.Extensions;

namespace Roded.PromoVideos.Configurations;

public sealed class CloseButton : CtaButton
{
    /// <summary>Seconds until it is there.</summary>
    public int Delay { get; private set; }

    public bool ShowOnScreenTap { get; private set; }

    public bool ShowOnVideoTap { get; private set; }

    public override void Parse(Hashtable values)
    {
        base.Parse(values);
        Delay = values.GetValue("Delay", 0);
        ShowOnScreenTap = values.GetValue("ShowOnScreenTap", false);
        // True applies to a table that lacks the key. Without a Close table Parse doesn't run, and
        // the value stays false.
        ShowOnVideoTap = values.GetValue("ShowOnVideoTap", true);
    }
}
