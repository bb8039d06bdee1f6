using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The sections of which a stadium lays its courses.</summary>
public sealed class StadiumTrackDefinition : DataAsset
{
    /// <summary>Content keeps the numbers.</summary>
    public enum eTrackType
    {
        None = -1,
        Long = 0,
        Short = 1,
        Turn = 2,
    }

    [Authored]
    private List<StadiumTrack> m_AvailableTracks = [];

    public List<StadiumTrack> AvailableTracks => m_AvailableTracks;

    [Serializable]
    public sealed class StadiumTrack
    {
        public eTrackType m_TrackType = eTrackType.None;

        /// <summary>The prize that a player must have won for this track to appear.</summary>
        public LockedItemController.LockedByType m_LockedByType;

        public AssetReference AssetReference = new();
        public Vector3 m_LocalPositionOffset;

        /// <summary>In degrees.</summary>
        public Vector3 m_LocalEulerRotationOffset;

        /// <summary>Taken again when all others of its type are laid.</summary>
        public bool m_IsDefault;
    }
}
