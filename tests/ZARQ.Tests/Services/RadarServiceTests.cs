using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Numbers;
using Engine.Screen.Pages;
using ZARQ.NPC;
using ZARQ.Services;

namespace ZARQ.Tests.Services;

public sealed class RadarServiceTests : GameTest
{
    [Fact]
    public void Dots_lie_evenly_from_the_end_of_a_way_back_to_its_start()
    {
        List<Vector3> dots = [];
        RadarService.AddNavMeshWaypoints((List<Vector3>)[Vector3.Zero, new(0, 0, 1.5f), new(1.5f, 0, 1.5f)], ref dots, 1);
        // The corner is no dot of its own.
        Assert.Equal([new(1.5f, 0, 1.5f), new(0.5f, 0, 1.5f), new(0, 0, 1)], dots);
        dots.Clear();
        RadarService.AddNavMeshWaypoints((List<Vector3>)[Vector3.Zero, new(0.5f, 0, 0)], ref dots, 1);
        Assert.Equal([new(0.5f, 0, 0)], dots);
    }

    [Fact]
    public void A_dot_turns_along_when_the_way_to_it_changes()
    {
        Write("Dot.template.json", """
            { "components": [{ "type": "RadarWaypoint", "m_Timeline": ".", "m_Visual": "Paw" }, { "type": "TimelinePlayer" }], "children": [{ "name": "Paw", "active": false }] }
            """);
        using var way = new RadarPath();
        way.Initialize(null, new AssetReference { Key = "Dot" });
        foreach (var side in new[] { Vector3.Back, Vector3.Left })
        {
            way.SetWaypointPositions([Vector3.Zero, side], playRevealSequence: false, skipRevealSequence: true);
            Frames(3);
            Assert.InRange(Vector3.Distance(way.FindNext(2)[0].Forward, -side), 0, 0.01f);
        }
    }

    [Fact]
    public void Ways_are_stored_for_those_who_are_where_they_begin()
    {
        Write("Configs/RadarPoints.json", """{ "cat": [0, 0, 0, 0, 0, 8, 4, 0, 8], "dog": [9, 0, 9, 9, 0, 3] }""");
        var radar = new RadarService();
        radar.Initialize();
        Assert.True(radar.HasPathTo("cat", new Vector3(3, 0, 2)));
        Assert.False(radar.HasPathTo("cat", new Vector3(30, 0, 2)));
        Assert.False(radar.HasPathTo("cow", Vector3.Zero));
        radar.DrawGizmos();
        Assert.Equal([4f, 6f, 8f], Gizmos.Lines.Select(static line => Vector3.Distance(line.From, line.To)).Order());
        radar.Dispose();
    }
}
