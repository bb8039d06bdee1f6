using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>The ring in a pup's colour where the player will meet it.</summary>
public class CharacterTransitionVisual : SceneComponent, IDisposable
{
    private const string COLOR_PROPERTY = "_Color";

    public static readonly Vector3 ON_FOOT_Container_SCALE = new(0.66f, 0.66f, 0.66f);
    public static readonly Vector3 IN_VEHICLE_Container_SCALE = Vector3.One;

    [Authored]
    private CharacterUIDefinition m_CharacterUIDefinition;

    [Authored]
    private float m_HideDelayDuration = 1.5f;

    [Authored, Needed]
    private Transform m_VisualContainer;

    /// <summary>The first one has the colour.</summary>
    [Authored]
    private List<MeshRenderer> m_RingMeshRenderers = [];

    private readonly ManualUpdateTimer m_HideDelayTimer = new(0);
    private Transform m_FollowTransform;
    private MaterialDuplicator m_MaterialDuplicator;

    public void Initialize()
    {
        m_MaterialDuplicator = Locator.Get<MaterialDuplicator>();
        if (m_MaterialDuplicator is not null)
        {
            m_RingMeshRenderers.ForEach(m_MaterialDuplicator.DuplicateRendererMaterials);
        }
        m_HideDelayTimer.IsHandlingPauseManager = true;
        m_HideDelayTimer.OnDone = OnHideDelayDone;
        HideImmediately();
    }

    public void UpdateVisual(float deltaTime)
    {
        m_HideDelayTimer.UpdateTimer(deltaTime);
        if (Alive(m_FollowTransform))
        {
            Transform.Position = m_FollowTransform.Position;
        }
    }

    public void Show(bool isOnFoot)
    {
        m_VisualContainer.SceneObject.SetActive(true);
        m_VisualContainer.LocalScale = isOnFoot ? ON_FOOT_Container_SCALE : IN_VEHICLE_Container_SCALE;
        m_HideDelayTimer.Stop();
        m_FollowTransform = null;
    }

    public void AssignCharacterRingColor(CharacterName characterName)
    {
        if (Alive(m_CharacterUIDefinition) && m_RingMeshRenderers is [{ Material: { } ring }, ..])
        {
            ring.SetColor(COLOR_PROPERTY, m_CharacterUIDefinition.GetBaseColor(characterName));
        }
    }

    public void AssignFollowTransform(Transform followTransform)
    {
        m_FollowTransform = followTransform;
        Transform.Position = followTransform.Position;
    }

    public void Hide(bool snap)
    {
        m_HideDelayTimer.Stop();
        if (snap)
        {
            HideImmediately();
        }
        else
        {
            m_HideDelayTimer.Start(m_HideDelayDuration);
        }
    }

    public void HideImmediately()
    {
        m_VisualContainer.SceneObject.SetActive(false);
        m_FollowTransform = null;
    }

    public void Dispose()
    {
        if (m_MaterialDuplicator is not null)
        {
            m_RingMeshRenderers.ForEach(m_MaterialDuplicator.RevertRenderer);
            m_MaterialDuplicator = null;
        }
        m_HideDelayTimer.OnDone = null;
        m_HideDelayTimer.Stop();
        m_FollowTransform = null;
    }

    private void OnHideDelayDone() => HideImmediately();
}
