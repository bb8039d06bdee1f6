using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Extensions;
using Roded.Videos.Assets;
using ZARQ.Characters;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>The films that tell of new places and pups, and where each leads.</summary>
public sealed class ContentReleaseData : DataAsset
{
    [Authored]
    private List<ContentData> m_ContentData = [];

    /// <summary>The type for an asset name such as "DinoSwamp"; none for unknown names.</summary>
    public static eContentType TypeOf(string assetName)
        => Array.Find(Enum.GetValues<eContentType>(), type => type.ToString() == assetName?.AssetNameToEnum());

    /// <summary>An empty one when there is nothing to tell.</summary>
    public ContentData GetActiveContentData(eContentType contentType)
        => (contentType == eContentType.NONE ? null : m_ContentData.Find(content => content.ContentType == contentType)) ?? new ContentData();

    public eContentType GetContentTypeOfCharacter(CharacterName character)
        => m_ContentData.Find(content => content.StoreCharacterName == character)?.ContentType ?? eContentType.NONE;

    /// <summary>The film about one piece of new content.</summary>
    public sealed class ContentData
    {
        public eContentType ContentType;

        /// <summary>The spoken line of the film; may be empty.</summary>
        public string VideoVO = "";

        public VideoResource VideoResource;

        /// <summary>The pup that comes with it, if any.</summary>
        public CharacterName StoreCharacterName;

        public string LocationIdentifierLocalizedKey = "";

        /// <summary>The map's button for it.</summary>
        public string ButtonSpriteUp = "";

        public string ButtonSpriteDown = "";

        public Location Location;
        public bool IsLockedEntityData;

        /// <summary>Where one arrives there, if not where one always does.</summary>
        public string LocationEntityID = "";
    }
}
