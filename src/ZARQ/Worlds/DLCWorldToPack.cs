using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Downloads.Dlc;
using ZARQ.Worlds;

namespace ZARQ.Store;

/// <summary>The packs of content that a world needs. A world that isn't listed needs none.</summary>
public sealed class DLCWorldToPack : DataAsset
{
    [Authored]
    private List<DLCWorldData> DLCWorldDataList = [];

    /// <summary>Packs of the home town that one gets for more than playing.</summary>
    [Authored]
    private List<string> VIPHarborvalePacks = [];

    /// <summary>Filled by <see cref="Initialize"/>; until then no world needs any.</summary>
    public HashSet<World> DLCWorlds { get; } = [];

    public void Initialize() => DLCWorldDataList.ForEach(entry => DLCWorlds.Add(entry.World));

    public List<string> GetVIPHarborvalePacks() => VIPHarborvalePacks;

    public bool DoesWorldHaveDLC(World world) => DLCWorlds.Contains(world);

    /// <returns>Null when none are named.</returns>
    public List<string> GetPacksForWorld(World world) => DLCWorldDataList.Find(entry => entry.World == (string)world)?.DlcPacks;

    /// <summary>One can go there. A pack that nobody fetches came with the game.</summary>
    public bool IsWorldThere(World world, IDLCService packs)
        => !DoesWorldHaveDLC(world)
            || (GetPacksForWorld(world) ?? []).TrueForAll(pack => !packs.GetAllPackNames().Contains(pack) || packs.GetDeliveryMode(pack) != PackDeliveryMode.RodedDownload || packs.IsPackPlayable(pack));

    [Serializable]
    public class DLCWorldData
    {
        /// <summary>The name of the world.</summary>
        public string World = "";

        public List<string> DlcPacks = [];
    }
}
