using Engine.Screen.Pages;
using Roded.Advertising.Debugging;
using Roded.Advertising.Helpers;

namespace Roded.Workshop;

/// <summary>Shows the current advertisements, and for each refused one the rule that did it.</summary>
public sealed class AdvertisingTab : ContentTab
{
    public override string ContentName => "Advertising";

    protected override IContentElement CreateContent() => new DrawnContentElement(Draw);

    private void Draw()
    {
        var rules = AdvertisementHelper.Configuration;
        Gui.Label($"Enabled: {rules.Enabled}. Services: {string.Join(", ", rules.AdServices)}. Pause between two: {rules.SecondsBetweenInterstitials} s.");
        AdvertisementConsole.ToggleGUIConsole(Gui.Toggle(AdvertisementConsole.ShowGUIConsole, "Over the game as well"));
        AdvertisementConsole.Draw();
    }
}
