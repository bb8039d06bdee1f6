using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Audio;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Shows its hat. The first touch puts it on the pup, and the next one takes it off.</summary>
public class VisibleRandomHatController : RandomHatController
{
    [Authored]
    private bool m_UseAddressableAsset;

    [Authored]
    private AssetAnchor m_AssetAnchor;

    [Authored]
    private List<VisibleHatData> m_VisibleHats = [];

    /// <summary>Always this one.</summary>
    [Authored]
    private string m_ForceHatAddressableID = "";

    [Authored]
    private ZonePlayVOBehavior m_OnHatAddedVOBehaviour;

    [Authored]
    private string m_SFXOnHatAdded = "";

    [Authored]
    private string m_SFXOnHatRemoved = "";

    [Authored]
    private AssetReference _forceLocalHatAsset = new();

    private string m_CurrentHat;
    private bool m_AssetBehaviourTriggered;

    protected override string AssignedHatAddressableID => m_CurrentHat;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_CurrentHat = m_ForceHatAddressableID is { Length: > 0 } forced ? forced : base.AssignedHatAddressableID;
        if (m_UseAddressableAsset && _forceLocalHatAsset.IsKeyValid && Alive(m_AssetAnchor))
        {
            m_AssetAnchor.SetAssetReference(_forceLocalHatAsset);
            return;
        }
        m_AssetBehaviourTriggered = true;
        m_VisibleHats.ForEach(hat => IfAlive(hat.InWOVisual)?.SetActive(hat.AddressableID == m_CurrentHat));
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (!m_AssetBehaviourTriggered)
        {
            m_AssetBehaviourTriggered = true;
            WorldObject?.ForceEndCurrentState();
        }
    }

    public override void AssignHatToCharacter(CharacterHatController hatController)
    {
        if ((IfAlive(hatController) ?? Pup?.GetCharacterController<CharacterHatController>()) is not { } hats)
        {
            return;
        }
        var worn = hats.HatAddressableID;
        if (!string.IsNullOrEmpty(worn))
        {
            hats.ResetCustomHat();
        }
        if (!string.IsNullOrEmpty(worn) && worn == m_CurrentHat)
        {
            SFX.Play(m_SFXOnHatRemoved);
            return;
        }
        SFX.Play(m_SFXOnHatAdded);
        IfAlive(m_OnHatAddedVOBehaviour)?.TriggerBehavior();
        base.AssignHatToCharacter(hats);
    }

    /// <summary>The model of a hat on the thing itself.</summary>
    [Serializable]
    public sealed class VisibleHatData
    {
        public string m_AddressableId = "";
        public SceneObject m_InWOVisual;

        public string AddressableID => m_AddressableId;

        [AliveOrNull]
        public SceneObject InWOVisual => m_InWOVisual;
    }
}
