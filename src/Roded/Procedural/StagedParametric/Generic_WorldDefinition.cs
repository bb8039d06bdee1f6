using System;
using Engine.Numbers;

namespace Roded.Procedural.StagedParametric;

/// <summary>A world of the usual tiles, each with its colour on maps.</summary>
[Serializable]
public class Generic_WorldDefinition : WorldDefinition
{
    public const string DEFAULT_TILE_PREFAB = "com.roded.procedural.staged-parametric/Prefabs/DefaultTile";
    public const string DEFAULT_WALL_PREFAB = "com.roded.procedural.staged-parametric/Prefabs/DefaultWall";

    public Generic_WorldDefinition()
    {
        DefaultTileType = "";
        DefaultWallType = "Default";
        Dimensions = new Vector2Int(60, 60);
        HeightMapScale = 5;
        TileDefinitions =
        [
            Define("Grass_Harborvale", 103, 159, 66), Define("Grass_YellowBurnt", 130, 120, 47), Define("Grass_Tall", 25, 66, 33), Define("Grass_PatchyUntamed", 9, 51, 19),
            Define("Water_Pond", 0, 183, 211), Define("Water_Sea", 0, 166, 167), Define("Water_Swampy", 0, 165, 114),
            Define("Mud_Harborvale", 43, 33, 20), Define("Mud_StickyTar", 12, 18, 25), Define("Lava_Dino", 239, 68, 35),
            Define("Sand_Dry", 214, 174, 133), Define("Sand_Wet", 145, 113, 86),
            Define("Dirt_Farm", 65, 36, 18), Define("Dirt_Dino", 45, 22, 9), Define("Dirt_PathwayHarborvale", 97, 74, 44), Define("Dirt_PathwayDino", 85, 37, 17),
        ];
        WallDefinitions = [new WallDefinition { Name = "Default", PrefabPath = DEFAULT_WALL_PREFAB }];
    }

    private static TileDefinition Define(string name, byte red, byte green, byte blue)
        => new() { Name = name, Color = new Color32(red, green, blue, 255), PrefabPath = DEFAULT_TILE_PREFAB };
}
