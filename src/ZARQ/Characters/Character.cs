using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Touches;
using ZARQ.Assets;
using ZARQ.Audio;
using ZARQ.Culling;

namespace ZARQ.Characters;

/// <summary>
/// One form of one pup: on foot or in its vehicle. It owns the controllers, the states and the touches of that form, and does
/// nothing by itself: the <see cref="CharacterService"/> moves it on.
/// </summary>
public class Character : SceneComponent, IDisposable
{
    [Authored]
    protected CharacterDefinition m_CharacterDefinition;

    [Authored]
    protected CharacterTouchHandler m_CharacterTouchHandler;

    [Authored]
    protected CharacterBehaviourHandler m_CharacterBehaviourHandler;

    [Authored]
    protected CullingGroupHandler m_CullingGroupHandler;

    [Authored]
    protected AudioListenerHandler m_AudioListenerHandler;

    /// <summary>In the order in which they are initialized, updated and told of taps.</summary>
    [Authored]
    protected List<BaseCharacterController> m_CharacterControllers = [];

    /// <summary>Where others look when they look at this pup.</summary>
    [Authored]
    protected Transform m_LookAtAnchor;

    [Authored]
    protected AssetVisual m_AssetVisual;

    [Authored]
    protected CharacterContext m_CharacterContext;

    public event Action OnInitialized { add { } remove { } }

    /// <summary>Whatever it was about to do is off.</summary>
    public event Action OnForceSetIdle { add { } remove { } }

    public event Action OnAttemptingShoot { add { } remove { } }

    public event Action OnAttemptingPickUp { add { } remove { } }

    public bool HasInitialized => false;

    public bool IsDeactivated => true;

    public CharacterName CharacterName => Alive(m_CharacterDefinition) ? m_CharacterDefinition.CharacterName : CharacterName.NONE;

    public CharacterID CharacterID => Alive(m_CharacterDefinition) ? m_CharacterDefinition.CharacterID : CharacterID.NONE;

    public bool IsOnFoot => CharacterService.IsCharacterIDOnFoot(CharacterID);

    /// <summary>The pup of the home town behind a costume; itself where there is none.</summary>
    public CharacterName BaseCharacterName => CharacterName;

    /// <summary>The player drives this one.</summary>
    public bool IsCurrentCharacter => false;

    public bool IsTrailrunCharacter => false;

    /// <summary>It does more than stand or go somewhere.</summary>
    public bool IsCharacterBusy => false;

    public bool ForceCharacterIsBusy { get; set; }

    public bool IsVisible => false;

    /// <summary>Null while it is in no state.</summary>
    public eCharacterStateID CurrentStateID => null;

    public CharacterProperties CharacterProperties { get; } = new();

    [AliveOrNull]
    public Transform LookAtAnchor => m_LookAtAnchor;

    /// <summary>Its own copy: what is changed here reaches no other pup.</summary>
    [AliveOrNull]
    public CharacterDefinition CharacterDefinition => m_CharacterDefinition;

    [AliveOrNull]
    public AssetVisual AssetVisual => m_AssetVisual;

    [AliveOrNull]
    public CharacterContext CharacterContext => m_CharacterContext;

    [AliveOrNull]
    public CharacterBehaviourHandler CharacterBehaviourHandler => m_CharacterBehaviourHandler;

    [AliveOrNull]
    public AudioListenerHandler AudioListenerHandler => m_AudioListenerHandler;

    [AliveOrNull]
    public CharacterTouchHandler TouchHandler => m_CharacterTouchHandler;

    /// <summary>How it gets out of its vehicle; null for a form that has none.</summary>
    [AliveOrNull]
    public PupVehicleTransitionState VehicleTransitionState => null;

    /// <summary>Where it was last asked to go.</summary>
    public Vector3 ManualMoveDestination { get; set; }

    /// <summary>The first of this kind, in the order of the list; null when there is none.</summary>
    /// <param name="previousControllers">Those that were found before.</param>
    [AliveOrNull]
    public T GetCharacterController<T>(List<T> previousControllers = null, bool exactTypeMatch = false) where T : BaseCharacterController => null;

    /// <param name="forceSetState">Also when it is active, or inactive, already.</param>
    public void Initialize(bool isActive, bool forceSetState)
    {
    }

    public void Dispose()
    {
    }

    public void UpdateCharacter(float deltaTime)
    {
    }

    public void LateUpdateCharacter(float deltaTime)
    {
    }

    public void SetActiveStatus(bool newStatus, bool forceSet)
    {
    }

    public void OnTouchBegan(TouchEvent touch)
    {
    }

    public void OnTouchMoved(TouchEvent touch)
    {
    }

    public void OnTouchEnded(TouchEvent touch)
    {
    }

    public void OnTouchTapped(TouchEvent touch)
    {
    }

    public void OnPause()
    {
    }

    public void OnResume()
    {
    }

    /// <summary>Whether it goes there; a pup that is busy doesn't.</summary>
    public bool TryManualMoveTo(Vector3 destination, bool isNewTouch, bool isTap) => false;

    public void StopMovement(bool stopMovementHint)
    {
    }

    /// <summary>Breaks off whatever it does, and all that was to follow.</summary>
    public void ForceSetIdle()
    {
    }

    public void StopMovementHint()
    {
    }

    public void AttemptShoot()
    {
    }

    public void AttemptPickUp()
    {
    }

    public void StartPayoff()
    {
    }

    public void StartRewardPayoff()
    {
    }

    public void EndPayoff()
    {
    }

    public void TryTransferRuntimeInfo(Character currentCharacter)
    {
    }

    /// <summary>The callback isn't called when nothing is out.</summary>
    /// <returns>Whether something is being put away.</returns>
    public bool TryDeactivateShootingVisuals(bool playSFX, Action onClosedCallback) => false;

    public void TryHideCharacter(float alphaValue, bool snap)
    {
    }

    public void TryShowCharacter(float alphaValue, bool snap)
    {
    }

    public void RevertTemporaryTransparentMaterials()
    {
    }
}
