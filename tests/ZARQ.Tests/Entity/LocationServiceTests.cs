using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Json;
using ZARQ.Characters;
using ZARQ.Entity;
using ZARQ.GameScene;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace ZARQ.Tests.Entity;

public sealed class LocationServiceTests : GameTest
{
    private readonly LocationService _locations = new();

    public LocationServiceTests()
    {
        Write("Configs/LocationDatas/Spirehold.json", """
            { "Data": { "LocationId": "Spirehold", "entitydata1": { "TYPE": "ZARQ.Entity.EntityData", "ID": "never" },
                "EntityData0": { "TYPE": "ZARQ.Entity.EntityData", "ID": "CharacterSpawnAnchor", "PosX": 1, "PosY": 2, "PosZ": 3, "AngleY": 90 },
                "EntityData1": { "ID": "no kind" },
                "EntityData2": { "TYPE": "ZARQ.Entity.SomethingNew", "ID": "unknown" },
                "EntityData3": { "TYPE": "ZARQ.Entity.NPCMissionEntityData", "ID": "kestan", "NPCType": 3, "NPCEntityDataType": 1 } } }
            """);
        Write("Configs/LocationDatas/Beach.json", """
            { "Data": { "LocationId": "Beach",
                "EntityData0": { "TYPE": "ZARQ.Entity.EntityData", "ID": "CharacterSpawnAnchor", "PosX": 120, "PosY": 0, "PosZ": 0 },
                "MyEntityDataX": { "TYPE": "ZARQ.Entity.LockedItemEntityData", "ID": "kite", "VCLAPosX": 1, "VCLAPosY": 2, "ChPosX": 1, "ChPosY": 2, "ChPosZ": 3 },
                "EntityData2": { "TYPE": "ZARQ.Entity.NPCMissionEntityData", "ID": "cake", "MissionGoalType": 13, "NPCEntityDataType": 2 } } }
            """);
        _locations.Initialize();
    }

    [Fact]
    public void Points_are_found_by_kind_name_and_place()
    {
        Assert.Equal((new Vector3(1, 2, 3), Vector3.Zero), (_locations.GetEntity<EntityData>("CharacterSpawnAnchor").WorldPosition, _locations.GetEntity<EntityData>("CharacterSpawnAnchor").EulerAngles));
        Assert.Equal(120, _locations.GetEntity<EntityData>("CharacterSpawnAnchor", Location.Beach).WorldPosition.X);
        Assert.Null(_locations.GetEntity<EntityData>("kite"));
        var kite = _locations.GetEntityDataOfType<LockedItemEntityData>("kite", Location.None);
        Assert.Equal((new Vector3(1, 2, 3), Vector3.Zero), (kite.CharacterSpawnPosition, kite.VirtualCameraLookAtPosition));
        Assert.Equal((Location.Beach, Location.None), (_locations.GetLocationTypeOfEntity<LockedItemEntityData>("kite"), _locations.GetLocationTypeOfEntity<EntityData>("kite")));
        Assert.Equal([2, 1], [_locations.GetAllEntityDatasOfType<EntityData>(Location.None).Count, _locations.GetAllEntityDatasOfType<EntityData>(Location.Beach).Count]);
        Assert.Null(_locations.GetLocationData(Location.Bridge));
    }

    [Fact]
    public void Points_of_missions_are_found_by_who_and_what()
    {
        Assert.Equal("cake", _locations.GetNPCEntityData(eNPCType.NONE, eNPCMissionGoalType.CAKE, NPCMissionEntity.eDataType.NPC_GOAL, Location.None).Id);
        Assert.Equal("kestan", _locations.GetAllNPCEntityDatas(eNPCType.Kestan, eNPCMissionGoalType.CAKE, NPCMissionEntity.eDataType.DEFAULT, Location.None).Single().Id);
        Assert.Empty(_locations.GetAllNPCEntityDatas(eNPCType.NONE, eNPCMissionGoalType.NONE, NPCMissionEntity.eDataType.NONE, Location.None));
    }

    [Fact]
    public void A_record_reads_what_it_wrote()
    {
        var pickups = new List<WorldObjectPickupBehaviour.ePickupType>(System.Enum.GetValues<WorldObjectPickupBehaviour.ePickupType>().Skip(1).Take(3));
        var written = new LocationData(Location.Beach);
        written.SetAllEntityDatas(
        [
            new PickupTargetEntityData("bin", new Vector3(1, 2, 3), Vector3.Zero, pickups[0], Location.Beach) { OtherAcceptableTypes = pickups.GetRange(1, 2) },
            new NPCMissionEntityData(eNPCType.XELTO, eNPCMissionGoalType.LOGS, NPCMissionEntity.eDataType.NPC_GOAL, 4, CharacterName.GRUMO, "logs", Vector3.Zero, new Vector3(0, 90)),
            new SandboxAreaEntityData("area", Vector3.Zero, Vector3.Zero, 12, []),
        ]);
        var read = new LocationData(written.Serialize());
        var bin = read.GetEntityData<PickupTargetEntityData>("bin");
        Assert.Equal((new Vector3(1, 2, 3), pickups[0], Location.Beach), (bin.WorldPosition, bin.PickupType, bin.Location));
        Assert.Equal(pickups.GetRange(1, 2), bin.OtherAcceptableTypes);
        var logs = read.GetEntityData<NPCMissionEntityData>("logs");
        Assert.Equal((eNPCType.XELTO, eNPCMissionGoalType.LOGS, 4, CharacterName.GRUMO), (logs.NPCType, logs.MissionGoalType, logs.Priority, logs.NeedCharacterUnlock));
        Assert.True(new Vector3(1, 0, 0) == logs.GetInFrontPosition());
        Assert.Equal(12, read.GetEntityData<SandboxAreaEntityData>("area").TotalTreatsToCollect);

        var table = bin.Serialize();
        table["OtherAcceptableTypes"] = $"{pickups[1]};;Nonsense";
        Assert.Equal([pickups[1]], new PickupTargetEntityData(table).OtherAcceptableTypes);
    }

    [Fact]
    public void The_record_of_an_area_knows_what_there_is_to_do()
    {
        Write("Area.template.json", """
            { "components": ["SandboxAreaEntity"],
              "children": [
                { "name": "Bench", "id": "bench", "components": [{ "type": "WorldObjectData", "TelemetryName": "old_bench", "ActivityType": "BRING_ITEM", "MechanicDetail": "BRING_TO_GOAL" }] },
                { "name": "Pump", "id": "pump", "components": [{ "type": "WorldObjectData", "TelemetryName": "pump", "ActivityType": "SINGLE_GOAL", "IsRepeatable": true }] },
                { "name": "Stone", "id": "stone", "components": ["WorldObjectData"] }] }
            """);
        var written = new LocationData(Location.Beach);
        written.SetAllEntityDatas([Instantiate(Resources.Load<SceneObject>("Area")).GetComponent<SandboxAreaEntity>().Serialize()]);
        Write("Configs/LocationDatas/Beach.json", RodedJson.JSONEncode(new Hashtable { ["Data"] = written.Serialize() }));
        _locations.Initialize();
        Locator.Set(_locations);

        var area = new SandboxAreaInfoHandler(Location.Beach);
        var bench = area.GetRuntimeActivityData("bench");
        Assert.Equal(("old_bench", WorldObjectData.eActivityType.BRING_ITEM, WorldObjectData.eMechanicDetail.BRING_TO_GOAL, false, false),
            (bench.TelemetryName, bench.ActivityType, bench.MechanicDetail, bench.CompletedActivity, bench.IsRepeatable));
        bench.CompletedActivity = true;
        area.ResetRuntimeDatas();
        Assert.Equal((1, "old_bench, ", false), (area.PreviousActivityStats.m_TotalNonRepeatableActivities, area.PreviousActivityStats.GetCompletedNonRepeatableActivitiesDetails(), bench.CompletedActivity));
        Assert.DoesNotContain(Complaints, static text => text.Contains("[Activity Data]"));
    }
}
