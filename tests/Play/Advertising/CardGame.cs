using Engine.Device;
using Engine.Frame;

namespace Play.Advertising;

/// <summary>The game as somebody publishes it who has a service for advertising: one that shows cards.</summary>
internal static class CardGame
{
    private static int Main(string[] words)
    {
        HoundSquad.Program.Others = [typeof(CardGame).Assembly];
        return HoundSquad.Program.Main(words);
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Begin()
    {
        // On the clock of a test the game would take the network for gone.
        Preferences.SetInt("RodedInternetReachability:NetworkStatus", 2);
        Links.Opener = static _ => true;
    }
}
