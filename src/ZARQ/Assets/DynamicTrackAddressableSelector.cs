using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;

namespace ZARQ.Assets;

/// <summary>Chooses the next piece of an endless track, by the odds of the pieces that can follow the last one.</summary>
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
    public sealed class sSegmentSelectionData
    {
        public eSegmentType m_Type;

        /// <summary>The types that can follow, with their odds.</summary>
        public sSegmentSelectionOdds[] m_NextSegmentSelectionOdds = [];

        public List<AssetReference> _assetReferences = [];

        public int TotalOdds => m_NextSegmentSelectionOdds.Sum(static odds => odds.m_SelectionOdds);

        /// <summary>One of the pieces, by chance.</summary>
        public AssetReference AssetReference => _assetReferences.Count > 0 ? _assetReferences.GetRandom() : null;
    }

    [Authored]
    private List<sSegmentSelectionData> m_SpawnableSegments = [];

    /// <summary>The track begins with some pieces of one type.</summary>
    [Authored]
    private bool m_SpawnPresetInitSegment = true;

    [Authored]
    private eSegmentType m_InitSegmentType = eSegmentType.Incline;

    [Authored]
    private int m_NoOfInitSegments = 2;

    private int m_GetAddressableCount;
    private eSegmentType m_LastSpawnedSeqmentType;

    public override bool IsDynamicAddress => false;

    public override AssetReference GetAssetReference()
    {
        var picked = m_SpawnPresetInitSegment && m_GetAddressableCount < m_NoOfInitSegments ? DataOf(m_InitSegmentType) : PickNext();
        m_GetAddressableCount++;
        m_LastSpawnedSeqmentType = picked?.m_Type ?? eSegmentType.None;
        return picked?.AssetReference;
    }

    public override void ResetSelector()
    {
        base.ResetSelector();
        (m_GetAddressableCount, m_LastSpawnedSeqmentType) = (0, eSegmentType.None);
    }

    // If a type has two entries, the first one counts.
    private sSegmentSelectionData DataOf(eSegmentType type) => m_SpawnableSegments.Find(data => data.m_Type == type);

    private sSegmentSelectionData PickNext()
    {
        if (m_LastSpawnedSeqmentType == eSegmentType.None || DataOf(m_LastSpawnedSeqmentType) is not { m_NextSegmentSelectionOdds.Length: > 0 } last)
        {
            return m_SpawnableSegments.Count > 0 ? m_SpawnableSegments.GetRandom() : null;
        }
        var drawn = last.TotalOdds > 0 ? SharedRandom.Range(0, last.TotalOdds) : 0;
        foreach (var odds in last.m_NextSegmentSelectionOdds)
        {
            if (drawn < odds.m_SelectionOdds)
            {
                return DataOf(odds.m_Type);
            }
            drawn -= odds.m_SelectionOdds;
        }
        return null;
    }
}
