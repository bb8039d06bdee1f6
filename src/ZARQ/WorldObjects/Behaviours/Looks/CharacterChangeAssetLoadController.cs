using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using Roded.Extensions;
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

    private CharacterToAsset m_CurrentCharacterToAsset;
    private AssetHandle<SceneObject> m_LinkedHandle;
    private SceneObject m_InstantiatedAsset;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        ChooseVisual(CharacterForms.GetCurrent());
    }

    public override void OnCurrentCharacterChanged(Character newCharacter)
    {
        base.OnCurrentCharacterChanged(newCharacter);
        ChooseVisual(newCharacter.CharacterID);
    }

    public override void Dispose()
    {
        Unload();
        base.Dispose();
    }

    private void ChooseVisual(CharacterID characterID)
    {
        var own = m_CharacterToAsset.Find(entry => entry.CharacterIDS.Contains(characterID));
        IfAlive(m_DefaultVisual)?.SetActive(own is null);
        if (ReferenceEquals(own, m_CurrentCharacterToAsset))
        {
            return;
        }
        Unload();
        m_CurrentCharacterToAsset = own;
        if (own is not null)
        {
            m_LinkedHandle = own.AssetToLoad.InstantiateAsync(own.Anchor);
            m_LinkedHandle.Completed += OnLoaded;
        }
    }

    private void Unload()
    {
        m_CurrentCharacterToAsset = null;
        if (m_LinkedHandle is null)
        {
            return;
        }
        m_LinkedHandle.Completed -= OnLoaded;
        if (Alive(m_InstantiatedAsset))
        {
            IfAlive(m_NavigateToBehaviour)?.RemoveFlashHintRenderers(m_InstantiatedAsset.GetComponentsInChildren<MeshRenderer>());
            IfAlive(_worldObject)?.OnVisualUnloading(m_InstantiatedAsset);
        }
        // Also releases an asset that is still loading.
        m_LinkedHandle.Release();
        (m_LinkedHandle, m_InstantiatedAsset) = (null, null);
    }

    private void OnLoaded(AssetHandle<SceneObject> handle)
    {
        handle.Completed -= OnLoaded;
        if (!Alive(handle.Result))
        {
            return;
        }
        m_InstantiatedAsset = handle.Result;
        m_InstantiatedAsset.Transform.SetIdentity();
        IfAlive(_worldObject)?.OnNewVisualLoaded(m_InstantiatedAsset);
        IfAlive(m_NavigateToBehaviour)?.AddFlashHintRenderers(m_InstantiatedAsset.GetComponentsInChildren<MeshRenderer>());
    }
}
