using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;

namespace ZARQ.Assets;

/// <summary>The next piece of an endless track: what may follow the last one, by odds.</summary>
public sealed class DynamicTrackAddressableSelector : AddressableSelector
{
    public enum eSegmentType
    {
        None = 0,
        Flat = 1,
        Incline = 2,
        InclineToFlat = 3,
        FlatToIncline = 4,
    }

    [Serializable]
    public struct sSegmentSelectionOdds
    {
        public eSegmentType m_Type;
        public int m_SelectionOdds;
    }

    [Serializable]
    public struct sSegmentSelectionData
    {
        public eSegmentType m_Type;

        /// <summary>What may follow, and how likely.</summary>
        public sSegmentSelectionOdds[] m_NextSegmentSelectionOdds;

        public List<AssetReference> _assetReferences;
    }

    [Authored]
    private List<sSegmentSelectionData> m_SpawnableSegments = [];

    public override bool IsDynamicAddress => false;

    public override AssetReference GetAssetReference() => null;
}
