using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A tile of a dance floor. The pup leaps onto it from the next one.</summary>
public sealed class FireworkPressurePlateBehaviour : NavigateToBehaviour
{
    public enum ePressurePlateColor
    {
        Green = 0,
        Red = 1,
        Blue = 2,
    }

    public enum ePressurePlatePosition
    {
        Left = 0,
        Middle = 1,
        Right = 2,
    }

    private const float HIGHLIGHT_OFFSET_Y = 0.55f;
    private const string Picture = "_MainTex";

    [Authored, Needed]
    private MeshRenderer m_PressurePlateMeshRenderer;

    [Authored]
    private ePressurePlateColor m_TileColor;

    [Authored]
    private ePressurePlatePosition m_Position;

    /// <summary>Where the tile's usual look is in its picture; the lit one is in the row above.</summary>
    [Authored]
    private float m_OffsetX;

    [Authored]
    private float m_OffsetY;

    [Authored]
    private Transform m_UpStateTransform;

    [Authored]
    private Transform m_DownStateTransform;

    [Authored]
    private List<FireworkPressurePlateBehaviour> m_NeighborsPressurePlates = [];

    [Authored]
    private List<ParticleEmitter> m_Fireworks = [];

    private readonly ManualUpdateTimer m_PressurePlateStateChangeDelayTimer = new(0.9f) { IsHandlingPauseManager = true };
    private MaterialDuplicator m_MaterialDuplicator;
    private Material m_DuplicatedMaterial;
    private Action m_OnHighlightedTileJumpedOn;
    private bool m_IsHighlighted;
    private bool m_IsDownState;
    private bool m_IsTappedOn;

    public FireworkPressurePlateBehaviour() => Run(m_PressurePlateStateChangeDelayTimer, SetPressurePlateAnchor);

    /// <summary>Raised when a pup has landed on the tile while it was lit.</summary>
    public event Action OnHighlightedTileJumpedOn { add => Handlers.AddOnce(ref m_OnHighlightedTileJumpedOn, value); remove => m_OnHighlightedTileJumpedOn -= value; }

    public ePressurePlateColor TileColor => m_TileColor;

    public ePressurePlatePosition Position => m_Position;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_IsDownState = false;
        SetPressurePlateAnchor();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_MaterialDuplicator?.DeleteMaterial(m_DuplicatedMaterial);
    }

    public void DuplicateHopscotchTileMaterial()
    {
        m_MaterialDuplicator = Locator.Get<MaterialDuplicator>();
        if (m_MaterialDuplicator is not null)
        {
            m_DuplicatedMaterial = m_MaterialDuplicator.DuplicateMaterial(m_PressurePlateMeshRenderer.SharedMaterials[0], InstanceId.ToString(CultureInfo.InvariantCulture));
            m_PressurePlateMeshRenderer.SharedMaterials[0] = m_DuplicatedMaterial;
        }
        SetMaterialOffset(m_OffsetX, m_OffsetY);
    }

    public void SetMaterialOffset(float offsetX, float offsetY) => m_PressurePlateMeshRenderer.SharedMaterials[0].SetTextureOffset(Picture, new Vector2(offsetX, offsetY));

    public void SetToHighlighted(bool isHighlighted, bool triggerVFX)
    {
        m_IsHighlighted = isHighlighted;
        SetMaterialOffset(m_OffsetX, isHighlighted ? HIGHLIGHT_OFFSET_Y : m_OffsetY);
        if (isHighlighted && triggerVFX)
        {
            TriggerFireworkVFX();
        }
    }

    public void TriggerFireworkVFX() => m_Fireworks.ForEach(static firework => firework.Play());

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        if (IsOnAPressurePlate())
        {
            TryTriggerBehaviour();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        JumpToPressurePlate();
    }

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        base.OnCollisionReceived(collisions);
        if (m_IsTappedOn || IsNeighborsPressurePlateTappedOn())
        {
            return;
        }
        if (!m_IsHighlighted)
        {
            m_IsDownState = true;
            SetPressurePlateAnchor();
        }
        else if (!m_IsDownState)
        {
            TryTriggerBehaviour();
        }
    }

    public override void OnOutsideZone(ZoneDetectionCasterController caster)
    {
        base.OnOutsideZone(caster);
        m_IsDownState = false;
        SetPressurePlateAnchor();
    }

    /// <summary>On one of those beside it.</summary>
    public bool IsOnAPressurePlate() => m_NeighborsPressurePlates.Any(static plate => plate.m_IsDownState);

    public bool IsNeighborsPressurePlateTappedOn() => m_NeighborsPressurePlates.Any(static plate => plate.m_IsTappedOn);

    public void TryTriggerBehaviour()
    {
        if (Pup is not { } pup)
        {
            return;
        }
        pup.TryManualMoveTo(NavigateToPosition, isNewTouch: true, isTap: true);
        if (pup.GetCharacterController<NavigationController>() is not { IsAgentActiveOnNavMesh: true })
        {
            ClearMarks();
            return;
        }
        m_IsTappedOn = true;
        TriggerBehavior();
    }

    public void JumpToPressurePlate()
    {
        if (Pup is not null)
        {
            Stage.Animate(Pup, eAnimationEvent.HOPSCOTCH_JUMPING);
            m_PressurePlateStateChangeDelayTimer.Start();
            m_IsDownState = true;
        }
    }

    // The pup goes down with the tile.
    private void SetPressurePlateAnchor()
    {
        if (m_IsHighlighted && m_IsDownState)
        {
            Guard.Raise(m_OnHighlightedTileJumpedOn);
        }
        if (IfAlive(m_IsDownState ? m_DownStateTransform : m_UpStateTransform) is { } place)
        {
            m_PressurePlateMeshRenderer.Transform.SetParent(place);
            m_PressurePlateMeshRenderer.Transform.SetIdentity();
        }
        m_IsTappedOn = false;
        ClearMarks();
    }

    private void ClearMarks() => IfAlive(m_TouchNavigationService)?.UpdateDestinationVisual(isMoving: false, newTouch: true, Vector3.Zero, isInteraction: false);
}
