using System.Collections.Generic;
using Engine;
using Roded.Advertising.Helpers;
using Roded.Flow;
using ZARQ.Entity;
using ZARQ.GameScene;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Worlds;

namespace Play;

/// <summary>When the town asks whether there is an advertisement to show.</summary>
[Collection(Collection)]
public sealed class TownMomentsTests : TownInside
{
    private readonly List<string> _asked = [];

    public override void Dispose()
    {
        AdvertisementHelper.OnPreloadResult -= Note;
        base.Dispose();
    }

    private void Note(bool isThere, string location) => _asked.Add(location);

    [Fact]
    public void It_asks_after_a_gift_and_after_a_journey_to_another_world_and_not_while_one_plays()
    {
        Start();
        AdvertisementHelper.OnPreloadResult += Note;
        Run(12);
        Assert.Empty(_asked);

        var view = (SandboxSceneView)FlowManager.Instance.CurrentView;
        // A loading screen without an item is over at once.
        Locator.Get<CharacterProgressionService>().ShowLoadingScreen();
        Run(1);
        Assert.Equal(["Reward"], _asked);

        Travel(view, Location.MainStreet);
        Assert.Equal(["Reward"], _asked);
        Travel(view, Location.GrandholmCastle);
        Assert.Equal(["Reward", "WorldTransport"], _asked);
    }

    private void Travel(SandboxSceneView view, Location to)
    {
        var isThere = false;
        void OnDone() => isThere = true;
        var travel = Locator.Get<SandboxTeleportService>();
        travel.OnTeleportDone += OnDone;
        var journey = new SandboxTeleportData { SourceObject = view };
        journey.SetDestination(to, eEntityDataType.EntityData, SandboxTeleportData.GetCharacterSpawnAnchorIDForLocation(to));
        travel.Teleport(journey);
        for (var i = 0; i < 3000 && !isThere; i++)
        {
            App.RunFrame(Frame);
        }
        Assert.True(isThere);
        travel.OnTeleportDone -= OnDone;
    }
}
