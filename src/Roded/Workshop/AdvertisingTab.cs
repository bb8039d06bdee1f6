using Engine.Numbers;
using Engine.Screen.Pages;
using Roded.Advertising.Debugging;
using Roded.Advertising.Helpers;

namespace Roded.Workshop;

/// <summary>What is advertised, by whom, and which rule refused the rest.</summary>
public sealed class AdvertisingTab : ContentTab
{
    private Vector2 _scroll = new(0, float.PositiveInfinity);

    public override string ContentName => "Advertising";

    protected override IContentElement CreateContent() => new DrawnContentElement(Draw);

    private void Draw()
    {
        var rules = AdvertisementHelper.Configuration;
        Gui.Label($"Enabled: {rules.Enabled}. Services: {string.Join(", ", rules.AdServices)}. Pause between two: {rules.SecondsBetweenInterstitials} s.");
        if (Gui.Button("Clear"))
        {
            AdvertisementConsole.ClearConsole();
        }
        _scroll = Gui.BeginScroll(_scroll);
        foreach (var entry in AdvertisementConsole.Contents)
        {
            Gui.Label(entry.Log, Gui.Skin.Label with { TextColor = ColorOf(entry.Level) });
        }
        Gui.EndScroll();
    }

    private static Color ColorOf(AdvertisementConsole.eLevel level) => level switch
    {
        AdvertisementConsole.eLevel.SUCCESS => Color.Green,
        AdvertisementConsole.eLevel.WARNING => Color.Yellow,
        AdvertisementConsole.eLevel.ERROR => Color.Red,
        _ => Color.White,
    };
}
