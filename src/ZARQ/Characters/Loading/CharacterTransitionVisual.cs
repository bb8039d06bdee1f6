using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The ring in a pup's colour where the player will meet it.</summary>
public class CharacterTransitionVisual : SceneComponent, IDisposable
{
    public static readonly Vector3 ON_FOOT_Container_SCALE = new(0.66f, 0.66f, 0.66f);
    public static readonly Vector3 IN_VEHICLE_Container_SCALE = Vector3.One;

    [Authored]
    protected CharacterUIDefinition m_CharacterUIDefinition;

    [Authored]
    protected float m_HideDelayDuration = 1.5f;

    [Authored]
    protected Transform m_VisualContainer;

    /// <summary>The first one has the colour.</summary>
    [Authored]
    protected List<MeshRenderer> m_RingMeshRenderers = [];

    public void Initialize()
    {
    }

    public void UpdateVisual(float deltaTime)
    {
    }

    public void Show(bool isOnFoot)
    {
    }

    public void AssignCharacterRingColor(CharacterName characterName)
    {
    }

    public void AssignFollowTransform(Transform followTransform)
    {
    }

    public void Hide(bool snap)
    {
    }

    public void HideImmediately()
    {
    }

    public void Dispose()
    {
    }
}
