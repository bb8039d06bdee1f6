using System;
using System.IO;
using System.Linq;

namespace Play.Advertising;

/// <summary>The same where a card comes in every quiet moment, everywhere: the most that a configuration can ask for.</summary>
public sealed class WildCardTests : WildTests
{
    private const string Rules = """{ "Enabled": true, "ListOfAdServices": ["Cards"], "CooldownIntervals": {}, "BaseTimedAdCooldown": 1 }""";

    private readonly string _content;

    // Each start of the program has a log of its own.
    private bool _hasSeenCard;

    public WildCardTests() : this(Directory.CreateTempSubdirectory("hound-squad-ads-").FullName)
    {
    }

    private WildCardTests(string content) : base(options => AdvertisedGame.Start(content, Rules, hasViews: false, options)) => _content = content;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_content, recursive: true);
        Assert.True(_hasSeenCard, "No card ever came.");
    }

    protected override void Look()
    {
        base.Look();
        if (IsFree() && !Game.Exists("Card(Clone)"))
        {
            // After each screen over the town a card is due.
            Game.Tap("Hud/Pause");
            Game.WaitForScreen("PauseMenu");
            Game.Run(0.5f);
            Game.Tap("Continue");
        }
        // The card is left to the fingers that go on.
        Game.Run(10);
        _hasSeenCard |= Game.Log.Any(static line => line.Contains("A card comes at", StringComparison.Ordinal));
    }
}
