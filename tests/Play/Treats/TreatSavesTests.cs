using System.Collections;
using System.IO;
using System.Linq;
using System.Text.Json.Nodes;
using Engine;
using Engine.Device;
using Engine.Objects;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace Play;

/// <summary>The files after each frame in which treats fly: the game could be killed in any of them.</summary>
[Collection(Collection)]
public sealed class TreatSavesTests : TownInside
{
    private int _looks;
    private int _counted;

    [Fact]
    public void Whenever_the_power_goes_a_treat_lies_in_the_town_or_counts()
    {
        Start();
        for (var i = 0; i < 12 && _counted < 3; i++)
        {
            var treat = Scenes.FindComponents<TreatController>().Where(static treat => !treat.IsCollected).MinBy(static treat => (treat.Transform.Position - Pup.Transform.Position).LengthSquared);
            Drive(treat!.Transform.Position, 3);
            Run(1);
        }
        Assert.Equal(3, _counted);

        // A reward belongs to the player before it has landed.
        Locator.Get<CharacterProgressionService>().GivenTreats.Promise(1);
        App.RunFrame(Frame);
        Saves.WriteNow();
        Assert.Equal(4, ReadMeter());
    }

    protected override void Look()
    {
        if (_looks++ % 3 == 0)
        {
            Saves.WriteNow();
            _counted = ReadMeter();
            var taken = BinaryUtility.ReadBinary("SpireholdSave.dat")?.Values.OfType<Hashtable>().Count(static thing => thing["Cl"] is true) ?? 0;
            Assert.Equal(taken, _counted);
        }
    }

    private static int ReadMeter() => (int?)JsonNode.Parse(File.ReadAllText(UserFiles.PathOf("preferences.json")))!["Numbers"]!["HarborValeTreatsNum_Treats"] ?? 0;
}
