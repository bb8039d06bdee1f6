using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Loads another model for each pup.</summary>
public class CharacterChangeAssetLoadController : WorldObjectBaseController
{
    [Serializable]
    public class CharacterToAsset
    {
        [Authored]
        protected List<CharacterID> m_CharacterIDS = [];

        [Authored]
        protected Transform m_Anchor;

        [Authored]
        protected AssetReference m_AssetToLoad;

        public List<CharacterID> CharacterIDS => m_CharacterIDS;

        public Transform Anchor => m_Anchor;

        public AssetReference AssetToLoad => m_AssetToLoad;
    }

    [Authored]
    protected SceneObject m_DefaultVisual;

    [Authored]
    protected List<CharacterToAsset> m_CharacterToAsset = [];

    [Authored]
    protected NavigateToBehaviour m_NavigateToBehaviour;
}
