using System;
using System.IO;
using System.Linq;

namespace Play;

/// <summary>The maker's other games, in a world that has some.</summary>
public sealed class SisterGamesTests : IDisposable
{
    private readonly SisterGames _sisters = new();

    public void Dispose() => _sisters.Dispose();

    [Fact]
    public void Look()
    {
        using var game = _sisters.Start("--offscreen", "--scene", "Town");
        try
        {
            game.Run(3);
            game.OpenGlobe();
            game.Run(1);
            game.WaitToSee("RodedNetworkHubMoreRoded_VideoAd(Clone)/Place/Screen/Panel/Close", 10);
            game.Tell("still", "/tmp/hub-film.png");
            game.Tap("Foot/Go");
            game.Run(1);
            game.Tell("still", "/tmp/hub-gate.png");
            SisterGames.PassGate(game);
            game.Run(1);
            game.Tell("still", "/tmp/hub-card.png");
            game.Tap("Panel/Buttons/Second");
            File.WriteAllLines("/tmp/hub-pages.txt", _sisters.Browser.WaitForPages(1));
            game.Run(1);
            game.Tell("still", "/tmp/hub-after.png");
            game.Press("Escape");
            game.Run(1);
            game.Tell("still", "/tmp/hub-closed.png");
        }
        finally
        {
            File.WriteAllLines("/tmp/hub-log.txt", game.Log);
            File.WriteAllLines("/tmp/hub-see.txt", game.Tell("see"));
        }
        game.Quit();
    }
}
