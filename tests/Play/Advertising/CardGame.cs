using Engine.Device;
using Engine.Frame;
using Xunit.Runner.InProc.SystemConsole;

namespace Play.Advertising;

/// <summary>The game with an advertising service, which shows cards.</summary>
internal static class CardGame
{
    // Without the words of a game, the same program runs the tests.
    private static int Main(string[] words)
    {
        if (words is not ["--driver", ..])
        {
            return ConsoleRunner.Run(words).GetAwaiter().GetResult();
        }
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
