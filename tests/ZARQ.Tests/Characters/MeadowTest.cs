using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Tests.Characters;

/// <summary>A meadow with pups that have just what it takes to go somewhere, and the service that owns them.</summary>
public abstract class MeadowTest : GameTest
{
    private const string States = """
        {
          "components": [
            { "type": "CharacterIdleState", "m_CharacterStateID": "IDLE", "m_StateTransitions": ["MOVING", "MOVE_TO_TARGET", "BOOST", "NOT_MOVABLE"] },
            { "type": "CharacterMovingState", "m_CharacterStateID": "MOVING", "m_StateTransitions": ["BOOST", "NOSUCH"] },
            { "type": "CharacterMoveToTargetState", "m_CharacterStateID": "MOVE_TO_TARGET", "m_NextState": "#CharacterMovingState" },
            { "type": "CharacterBoostState", "m_CharacterStateID": "BOOST" },
            { "type": "CharacterPayoffState", "m_CharacterStateID": "PAYOFF" },
            { "type": "CharacterNotMovableState", "m_CharacterStateID": "NOT_MOVABLE" },
            { "type": "CharacterMoveByOtherState", "m_CharacterStateID": "MOVE_BY_OTHER" },
            { "type": "CharacterInactiveState", "m_CharacterStateID": "INACTIVE" },
            { "type": "CharacterDeactivatedState", "m_CharacterStateID": "DEACTIVATED" }
          ]
        }
        """;

    private const string Pup = """
        {
          "components": [
            { "type": "PathAgent", "Speed": 8, "Acceleration": 20, "TurnSpeed": 300, "DrivesForward": true, "StoppingDistance": 0.2 },
            { "type": "Character", "m_CharacterTouchHandler": ".", "m_CharacterBehaviourHandler": ".", "m_CharacterContext": "." },
            { "type": "CharacterContext", "m_InitialState": "States#CharacterIdleState" },
            { "type": "CharacterTouchHandler", "m_BoundsCollider": "." },
            { "type": "BoxCollider" },
            "CharacterBehaviourHandler",
            { "type": "NavigationController", "m_Agent": "." },
            { "type": "CharacterSpeedController", "m_StatsModifiers": "Stats" },
            { "type": "LocalTransformController", "m_LocalTransform": "Visual", "m_GroundCastPoints": ["."] },
            "FacingTargetController",
            {
              "type": "PupToGroundState", "m_CharacterStateID": "PUP_TO_GROUND", "m_NextState": "States#CharacterIdleState",
              "m_Vehicle": "Visual/Vehicle", "m_PupInVehicle": "Visual/Vehicle/Driver", "m_PupOnGround": "PupOnGround", "m_Path": { "m_Duration": 0.6 }
            }
          ],
          "children": [{ "name": "States", "use": "States" }, { "name": "Visual", "children": [{ "name": "Vehicle", "children": [{ "name": "Driver" }] }] }, { "name": "PupOnGround" }]
        }
        """;

    protected MeadowTest()
    {
        Write("States.template.json", States);
        Write("Pup.template.json", Pup);
        Write("Stats.asset.json", """{ "type": "StatsModifiers", "m_DefaultSpeed": 8, "m_AccelerationCurve": [[0, 1], [1, 1]], "m_BoostIntensity": 10, "m_BoostDuration": 1 }""");
        foreach (var name in new[] { "Dorvo", "Lirra" })
        {
            foreach (var form in new[] { "OnFoot", "InVehicle" })
            {
                Write($"{name}{form}Definition.asset.json", $$"""{ "type": "CharacterDefinition", "m_CharacterName": "{{name.ToUpperInvariant()}}", "m_CharacterID": "{{name}}{{form}}" }""");
                Write($"{name}{form}.template.json", $$"""{ "use": "Pup", "set": { "#Character.m_CharacterDefinition": "{{name}}{{form}}Definition" } }""");
            }
        }
        Write("Groups.asset.json", """
            { "type": "CharacterGroupCollection", "m_CharacterGroups": [
              { "m_CharacterName": "DORVO", "m_OnFootID": "DorvoOnFoot", "_inVehicleID": "DorvoInVehicle", "_onFootReference": "DorvoOnFoot", "_inVehicleReference": "DorvoInVehicle" },
              { "m_CharacterName": "LIRRA", "m_OnFootID": "LirraOnFoot", "_inVehicleID": "LirraInVehicle", "_onFootReference": "LirraOnFoot", "_inVehicleReference": "LirraInVehicle" },
              { "m_CharacterName": "GRUMO", "m_OnFootID": "GrumoOnFoot", "_inVehicleID": "GrumoInVehicle", "_onFootReference": "Nothing", "_inVehicleReference": "Nothing" } ] }
            """);
        Write("Places.asset.json", """
            { "type": "CharacterWorldStateCollection", "m_WorldStateDatas": [
              { "m_CharacterName": "DORVO", "m_WorldPosition": [1, 0, 2], "m_WorldEulerAngles": [0, 90, 0] },
              { "m_CharacterName": "LIRRA", "m_WorldPosition": [10, 0, 0] } ] }
            """);
        Write("Characters.template.json", """
            { "components": [{ "type": "CharacterService", "m_CharacterGroupCollection": "Groups", "m_DefaultWorldStateCollection": "Places", "m_SaveRuntimeWorldState": true, "m_CharactersAnchor": "." }] }
            """);
        MakeBox("Ground", "Terrain", new Vector3(0, -0.5f, 0), new Vector3(100, 1, 100));
        Ground = Make<PathSurface>();
        Ground.GroundLayers = 1 << MakeBox("Below", "Terrain", new Vector3(0, -5, 0), Vector3.One).SceneObject.Layer;
        Ground.Size = new Vector3(90, 4, 90);
        Ground.Build();
    }

    protected PathSurface Ground { get; }

    protected CharacterService Service { get; private set; }

    protected Character Current => Service.CurrentCharacter;

    protected eCharacterStateID State => Current.CurrentStateID;

    public override void Dispose()
    {
        // It would still hear what happens to the pups of the next test.
        IfAlive(Service)?.Dispose();
        base.Dispose();
    }

    /// <summary>Brings the service up and waits for the first pup.</summary>
    protected void Begin()
    {
        Service = Instantiate(Engine.Assets.Resources.Load<SceneObject>("Characters")).GetComponent<CharacterService>();
        Locator.Set(Service);
        Service.Initialize();
        Service.SetupGame();
        Run(2);
        Service.StartGame();
    }

    /// <summary>As the scene does it in each frame.</summary>
    protected void Run(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            Frames(1);
            Service.UpdateService(1 / 60f);
            Service.LateUpdateService(1 / 60f);
        }
    }

    protected int RunUntil(System.Func<bool> done, int most = 600)
    {
        var frames = 0;
        while (!done() && frames++ < most)
        {
            Run(1);
        }
        Assert.True(frames < most, "it never came to that");
        return frames;
    }

    protected static void AssertNear(Vector3 expected, Vector3 place, float within = 0.05f)
        => Assert.True(Vector3.Distance(expected, place) <= within, $"{place} instead of {expected}");
}
