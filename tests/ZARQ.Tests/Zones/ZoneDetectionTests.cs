/*
 * The tests put pups with a ZoneDetectionCasterController among zones and compare what the zones
 * were told, word for word and in order. MakeZone hooks the callbacks of each zone to the shared
 * list _heard, Turns lets the pups look for zones, and the list is cleared between steps so that
 * each check sees just the latest ones. Entering, staying, leaving and being called off are told
 * apart.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Tests.Characters;
using ZARQ.Worlds;
using ZARQ.Zones;

namespace ZARQ.Tests.Zones;

public sealed class ZoneDetectionTests : PupTest
{
    private const string Caster = """{ "type": "ZoneDetectionCasterController", "m_Radius": 1 }""";

    private readonly List<string> _heard = [];

    [Fact]
    public void ZonesHearOfComingStayingAndGoing()
    {
        var pup = MakePup(Caster);
        // The letters give the places too: 'A' - 'B' is -1, so A, B and C stand at x = -1, 0 and
        // 1, all within reach of a pup at the origin.
        foreach (var name in "ABC")
        {
            MakeZone(name.ToString(), new Vector3(name - 'B', 0, 0));
        }
        // Found through two colliders, it is one zone still.
        MakeBox("More of A", LayerConstants.LayerNames.DETECTION, Vector3.Zero, Vector3.One).Transform.SetParent(Scenes.FindObject("A").Transform);
        var caster = pup.GetCharacterController<ZoneDetectionCasterController>();
        caster.OnZonesEntered += zones => _heard.Add("in " + Names(zones));
        caster.OnZonesExit += zones => _heard.Add("out " + Names(zones));

        Turns(1, pup);
        // A is hit twice, and its second collider is told as a stay, not as another coming. The
        // caster's own event follows once all zones have been told, and names A once.
        Assert.Equal(["A comes", "B comes", "C comes", "A stays", "in ABC"], _heard);
        _heard.Clear();

        Turns(1, pup);
        Assert.All(_heard, static heard => Assert.EndsWith("stays", heard));
        _heard.Clear();

        pup.Transform.Position = new Vector3(50, 0, 0);
        Turns(2, pup);
        // Zones are left in the reverse of the order in which they were entered, and the exit
        // event lists them the same way.
        Assert.Equal(["C goes", "B goes", "A goes", "out CBA"], _heard);
    }

    [Fact]
    public void ANewFormStaysInTheZonesAndAnInactiveOneLeavesThem()
    {
        var inVehicle = MakePup(Caster);
        var onFoot = MakePup(Caster, form: CharacterID.DorvoOnFoot);
        MakeZone("A", Vector3.Zero);
        MakeZone("B", Vector3.Zero);
        Turns(1, inVehicle);
        _heard.Clear();

        // The new form takes over the list of zones, so its first turn brings stays instead of
        // comings. The old form's list is emptied without its zones hearing that anyone went.
        onFoot.TryTransferRuntimeInfo(inVehicle);
        Turns(1, onFoot);
        Assert.Equal(["A stays", "B stays"], _heard);
        Assert.Empty(inVehicle.GetCharacterController<ZoneDetectionCasterController>().CurrentDetectedZones);
        _heard.Clear();

        // Switching a pup off needs no turn to take effect, and its zones hear a cancellation
        // instead of an exit, last entered first.
        onFoot.SetActiveStatus(false, false);
        Assert.Equal(["B is called off", "A is called off"], _heard);
    }

    [Fact]
    public void AZoneMayChangeThePupWhileItIsBeingTold()
    {
        var pup = MakePup(Caster);
        MakeZone("A", Vector3.Zero).OnZoneEnteredCallback += (_, _) => pup.SetActiveStatus(false, false);
        MakeZone("B", Vector3.Zero);

        Turns(2, pup);

        // MakeZone added its logging before the handler that switches the pup off, so "A comes" is
        // heard first. B hears nothing at all: the round must stop once the pup is inactive.
        Assert.Equal(["A comes", "A is called off"], _heard);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void NoPupStartsWhereItMayNot()
    {
        // The zone lies at the origin, where a pup would otherwise start, and names its child
        // Outside as the way out. MakePup must therefore end up at (9, 0, 3).
        Write("Stage.template.json", """
            { "layer": "Detection", "components": [{ "type": "ZoneDetectionReceiver", "m_DontSpawnCharacterInZone": true, "m_OutOfZoneCharacterSpawnPoint": "Outside" }, "SphereCollider"], "children": [{ "name": "Outside", "at": [9, 0, 3] }] }
            """);
        Instantiate(Resources.Load<SceneObject>("Stage"));

        Assert.Equal(new Vector3(9, 0, 3), MakePup(Caster).Transform.Position);
    }

    private static string Names(IEnumerable<ZoneDetectionReceiver> zones) => string.Concat(zones.Select(static zone => zone.SceneObject.Name));

    /// <summary>
    /// Without the detection layer and a collider the caster would have nothing to find. The
    /// logging handlers are attached here, ahead of any that a test adds to the returned zone.
    /// </summary>
    private ZoneDetectionReceiver MakeZone(string name, Vector3 at)
    {
        var zone = Make<ZoneDetectionReceiver>(name);
        zone.Transform.Position = at;
        zone.SceneObject.Layer = Layers.NumberOf(LayerConstants.LayerNames.DETECTION);
        zone.AddComponent<SphereCollider>();
        zone.OnZoneEnteredCallback += (_, _) => _heard.Add($"{name} comes");
        zone.OnZoneUpdateCallback += (_, _) => _heard.Add($"{name} stays");
        zone.OnZoneExitedCallback += _ => _heard.Add($"{name} goes");
        zone.OnZoneCancelledCallback += _ => _heard.Add($"{name} is called off");
        return zone;
    }
}
