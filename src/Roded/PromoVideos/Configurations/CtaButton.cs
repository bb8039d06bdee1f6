/*
 * Extends a localized title with a tap action read from the same table, not a nested one;
 * TapAction is a copy that Parse takes.
 */
using System.Collections;

namespace Roded.PromoVideos.Configurations;

/// <summary>The button that says what to do next.</summary>
public class CtaButton : LocalizedTitle
{
    public string TapAction { get; private set; }

    public TappedAction TappedAction { get; private set; } = new();

    public override void Parse(Hashtable values)
    {
        base.Parse(values);
        TappedAction.Parse(values);
        TapAction = TappedAction.TapAction;
    }
}
