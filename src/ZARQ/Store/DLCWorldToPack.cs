using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Worlds;

namespace ZARQ.Store;

/// <summary>The packs of content that a world needs. A world that isn't listed needs none.</summary>
public sealed class DLCWorldToPack : DataAsset
{
    [Authored]
    private List<DLCWorldData> DLCWorldDataList = [];

    /// <summary>Filled by <see cref="Initialize"/>; until then no world needs any.</summary>
    public HashSet<World> DLCWorlds { get; } = [];

    public void Initialize() => DLCWorldDataList.ForEach(entry => DLCWorlds.Add(entry.World));

    public bool DoesWorldHaveDLC(World world) => DLCWorlds.Contains(world);

    /// <returns>Null when none are named.</returns>
    public List<string> GetPacksForWorld(World world) => DLCWorldDataList.Find(entry => entry.World == (string)world)?.DlcPacks;

    [Serializable]
    public class DLCWorldData
    {
        /// <summary>By its name.</summary>
        public string World = "";

        public List<string> DlcPacks = [];
    }
}
