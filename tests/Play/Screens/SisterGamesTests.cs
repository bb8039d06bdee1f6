namespace Play;

/// <summary>The maker's other games, in a world that has some.</summary>
public sealed class SisterGamesTests : System.IDisposable
{
    private readonly SisterGames _sisters = new();

    public void Dispose() => _sisters.Dispose();

    [Fact]
    public void Look()
    {
        using var game = _sisters.Start("--offscreen", "--scene", "Town");
        game.Run(4);
        System.IO.File.WriteAllLines("/tmp/hub-log.txt", game.Log);
        System.IO.File.WriteAllLines("/tmp/hub-asked.txt", _sisters.Asked);
        game.Tell("still", "/tmp/hub-town.png");
        System.IO.File.WriteAllLines("/tmp/hub-complaints.txt", game.Tell("complaints"));
        game.OpenGlobe();
        game.Run(6);
        foreach (var f in new[] { "Sprite.Texture.Width", "Sprite.Texture.Version", "Sprite.Texture.Name", "Color", "Sprite.Area" }) { try { System.Console.WriteLine(f + " = " + string.Join("|", game.Tell("read", "Foot/Icon/Picture", "ZUIImage." + f))); } catch (System.Exception e) { System.Console.WriteLine(e.Message); } }
        game.Tell("still", "/tmp/hub-map.png");
        System.IO.File.Copy(game.Saves + "/MediaCache/prod/BKN_Kitchen_Ico_256.png", "/tmp/ico.png", true);
        System.IO.File.WriteAllLines("/tmp/hub-log.txt", game.Log);
        System.IO.File.WriteAllLines("/tmp/hub-complaints2.txt", game.Tell("complaints"));
        game.Quit();
    }
}
