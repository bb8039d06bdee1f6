using Engine.Assets;
using Roded.Saving;
using ZARQ.Initialization;

namespace ZARQ.Tests.Initialization;

public sealed class HoundSquadGameInitializerTests : GameTest
{
    [Fact]
    public void Each_start_of_the_game_counts_as_a_session()
    {
        Write("Services/ApplicationServices.template.json", """{ "components": ["ServicesHandler"] }""");
        Write("Start.asset.json", """{ "type": "HoundSquadGameInitializer" }""");
        var start = Resources.Load<HoundSquadGameInitializer>("Start");
        for (var session = 1; session <= 3; session++)
        {
            start.Initialize();
            Assert.Equal((session, session), (HoundSquadGameInitializer.s_CurrentSession, SaveManager.Instance.Load("CURRENT_SESSION_SAVE_KEY", 0)));
        }
    }
}
