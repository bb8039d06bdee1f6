using System;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Debugging;
using Roded.Touches;
using ZARQ.Entity;
using ZARQ.Ftux;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

// How the player comes to another pup, and a pup to its other form.
public partial class CharacterService
{
    private readonly ManualUpdateTimer m_SwapCharacterDelayTimer = new(SWAP_CHARACTER_DELAY);
    private Character m_CharacterToSwapTo;
    private Vector3 m_CharacterSwapSpawnPosition;
    private Vector3 m_CharacterSwapSpawnEulerAngle;
    private Action<bool> m_OnSwapCharacterFormDone;

    /// <summary>The one that the player is on the way to.</summary>
    [AliveOrNull]
    public Character IncomingCharacter => IfAlive(m_CharacterToSwapTo);

    /// <summary>The pup gets out of its vehicle, and back in, as the ground below it asks.</summary>
    public bool CheckCharacterFormOnLateUpdate { get; set; } = true;

    public bool CanSwapCharacters { get; set; } = true;

    /// <summary>Where the next pup comes to; used once.</summary>
    public EntityData InitialSpawnEntityData { get; set; }

    /// <summary>Whether another pup is on its way to the player.</summary>
    public bool TrySwapCharacter(CharacterSwapData data)
    {
        if (!CanSwapCharacters)
        {
            return false;
        }
        if (CurrentCharacter is not { } current)
        {
            Devorni.LogError(DEVORNI_TAG, "Current Character is null, try swap character aborted!");
            return false;
        }
        if (data.CharacterName == current.CharacterName || GetGroup(data.CharacterName) is not { } group
            || (!data.WorldTeleport && !eCharacterStateID.IsSwapAble(current.CurrentStateID)))
        {
            return false;
        }
        StepAside(current);
        var isOnFoot = IsOnFootAt(GetSavedPosition(data.CharacterName));
        var incoming = GetCharacter(isOnFoot ? group.OnFootID : group.InVehicleID);
        var comesNear = ChooseSpawnPosition(data, current, incoming);
        if (Alive(incoming) && comesNear)
        {
            incoming = ComeNear(incoming, ref isOnFoot);
        }
        ShowTransition(data.CharacterName, isOnFoot, incoming);
        SayHello(data.CharacterName);
        TouchManager.Existing?.SetIsHandlingTouches(false);
        if (Alive(incoming))
        {
            StartSwapSequence(incoming, data.SnapTransition);
        }
        else
        {
            LoadCharacter(data.CharacterName, OnLoaded, data.ShowLoadingIcon);
        }
        return true;

        void OnLoaded(CharacterLoader loader)
        {
            loader.OnAssetsLoaded -= OnLoaded;
            if (TakeOver(loader, m_CharacterSwapSpawnPosition, CharacterID.NONE) is { } loaded)
            {
                loaded.Transform.Position = m_CharacterSwapSpawnPosition;
                loaded.Initialize(true, false);
                StartSwapSequence(loaded, data.SnapTransition);
            }
            else
            {
                GiveUpSwap(current);
            }
            TellIfAllAreLoaded();
        }
    }

    /// <param name="isTransition">With a jump, and the pup goes on with what it was about to do.</param>
    /// <param name="goesOn">It does so without a jump as well.</param>
    public bool TrySwapCharacterForm(bool toOnFoot, bool isTransition, Character currentCharacterOverride = null, bool goesOn = false)
    {
        var current = IfAlive(currentCharacterOverride) ?? CurrentCharacter;
        if (!Alive(current) || current.IsOnFoot == toOnFoot || GetGroup(current.CharacterName) is not { } group)
        {
            return false;
        }
        var other = GetCharacter(toOnFoot ? group.OnFootID : group.InVehicleID);
        if (!toOnFoot && isTransition)
        {
            if (!Alive(other))
            {
                // A pup without a vehicle walks on, with what it carries.
                return false;
            }
            current.GetCharacterController<BasePickupController>()?.ReturnObject();
        }
        SwapCurrentCharacter(current, other, true, isTransition, goesOn);
        return true;
    }

    /// <summary>The callback hears whether the pup stands on the ground.</summary>
    public void ForceSwapToPupOnGround(Action<bool> callback)
    {
        m_OnSwapCharacterFormDone = callback;
        if (CurrentCharacter is not { IsOnFoot: false } vehicle || GetCharacterOtherForm(vehicle) is not { } onFoot)
        {
            m_OnSwapCharacterFormDone = null;
            callback?.Invoke(CurrentCharacter is { IsOnFoot: true });
            return;
        }
        if (callback is not null)
        {
            GameEventDispatcher.AddEventHandler<CharacterFormChangeGameEvent>(OnCharacterFormChanged);
        }
        vehicle.VehicleTransitionState?.IsAmbuloZoneTransition = true;
        vehicle.CharacterContext?.SetState(eCharacterStateID.PUP_TO_GROUND);
        onFoot.CharacterContext?.SetState(eCharacterStateID.NOT_MOVABLE);
        SetAsCurrentCharacter(onFoot);
    }

    public void SetManualMoveDestinationToAfterFormChangePosition()
    {
        if (CurrentCharacter is { } current)
        {
            current.ManualMoveDestination = current.Transform.Position + current.Transform.Forward * MANUAL_MOVE_DESTINATION_FORWARD_MULTIPLIER;
            GetCurrentCharacterOtherForm()?.ManualMoveDestination = current.ManualMoveDestination;
        }
    }

    private static void StepAside(Character outgoing)
    {
        if (outgoing.CharacterContext is not { } context)
        {
            return;
        }
        if (!context.PupOnGround || outgoing.IsOnFoot)
        {
            context.SetState(eCharacterStateID.INACTIVE);
            return;
        }
        context.AddStateToActionQueue(eCharacterStateID.PUP_TO_VEHICLE);
        context.AddStateToActionQueue(eCharacterStateID.INACTIVE);
        context.GoToNextStateInQueue();
    }

    // Whether the pup comes to the player instead of the other way round.
    private bool ChooseSpawnPosition(in CharacterSwapData data, Character current, Character incoming)
    {
        m_CharacterSwapSpawnEulerAngle = current.Transform.Euler;
        if (InitialSpawnEntityData is { } entity)
        {
            (m_CharacterSwapSpawnPosition, m_CharacterSwapSpawnEulerAngle, InitialSpawnEntityData) = (entity.WorldPosition, entity.EulerAngles, null);
            return true;
        }
        if (data.SpawnPosition is { } position)
        {
            m_CharacterSwapSpawnPosition = position;
            return true;
        }
        m_CharacterSwapSpawnPosition = (Alive(incoming) ? incoming : current).Transform.Position;
        var comesNear = data.ForceSpawnNear || !Alive(incoming)
            || (Vector3.DistanceSquared(incoming.Transform.Position, current.Transform.Position) > SWAP_CHARACTER_MAX_DISTANCE_SQUARED && !incoming.IsVisible);
        if (!comesNear)
        {
            return false;
        }
        var (radius, otherRadius) = data.ForceSpawnNear
            ? (SWAP_CHARACTER_SPAWN_NEAR_OFFSET, SWAP_CHARACTER_SPAWN_POSITION_OFFSET)
            : (SWAP_CHARACTER_SPAWN_POSITION_OFFSET, SWAP_CHARACTER_SPAWN_NEAR_OFFSET);
        var room = FindRoom(current, radius) ?? FindRoom(current, otherRadius);
        m_CharacterSwapSpawnPosition = room ?? m_CharacterSwapSpawnPosition;
        return room is not null;
    }

    private Vector3? FindRoom(Character around, float radius)
    {
        var spot = SpawnHelper.GetFirstSpotBeyond(TOO_CLOSE, radius);
        var place = SpawnHelper.GetNextSpawnPosition(ref spot, around.Transform, radius, true, CharacterSwapRaycastHeightAnchor);
        return place == Vector3.Zero ? null : place;
    }

    // In the form that suits the ground there.
    private Character ComeNear(Character incoming, ref bool isOnFoot)
    {
        if (IsOnFootAt(m_CharacterSwapSpawnPosition) != isOnFoot && GetCharacterOtherForm(incoming) is { } other)
        {
            isOnFoot = !isOnFoot;
            incoming.SetActiveStatus(false, true);
            other.SetActiveStatus(true, true);
            incoming = other;
        }
        incoming.Transform.Position = m_CharacterSwapSpawnPosition;
        incoming.Transform.Euler = m_CharacterSwapSpawnEulerAngle;
        incoming.GetCharacterController<NavigationController>()?.EnableNavAgent(false);
        return incoming;
    }

    private void ShowTransition(CharacterName characterName, bool isOnFoot, Character incoming)
    {
        if (!Alive(m_TransitionVisual) || characterName == CharacterName.NONE)
        {
            return;
        }
        m_TransitionVisual.Transform.Position = m_CharacterSwapSpawnPosition;
        m_TransitionVisual.Show(isOnFoot);
        m_TransitionVisual.AssignCharacterRingColor(characterName);
        if (Alive(incoming))
        {
            m_TransitionVisual.AssignFollowTransform(incoming.Transform);
        }
    }

    private void SayHello(CharacterName characterName)
    {
        if (FtuxService.IsFtuxInProgress || IfAlive(m_CharacterVODefinition)?.GetCharacterVOData(characterName) is not { m_CharacterSelectedVO.Length: > 0 } lines)
        {
            return;
        }
        if (Locator.Get<LoadingScreenService>() is { IsLoadingScreenShowingOrShown: true } loading)
        {
            loading.LoadingScreenHidden += OnHidden;

            void OnHidden()
            {
                loading.LoadingScreenHidden -= OnHidden;
                VOController.PlayVoiceOver(lines.m_CharacterSelectedVO);
            }
        }
        else
        {
            VOController.PlayVoiceOver(lines.m_CharacterSelectedVO);
        }
    }

    private void StartSwapSequence(Character incoming, bool snap)
    {
        m_CharacterToSwapTo = incoming;
        if (snap)
        {
            m_SwapCharacterDelayTimer.Stop();
            FinishSwap();
            IfAlive(m_TransitionVisual)?.Hide(true);
            return;
        }
        m_SwapCharacterDelayTimer.Start();
        if (Alive(m_TransitionVisual) && incoming.CharacterName != CharacterName.NONE)
        {
            m_TransitionVisual.AssignFollowTransform(incoming.Transform);
        }
    }

    private void FinishSwap()
    {
        TouchManager.Existing?.SetIsHandlingTouches(true);
        if (IncomingCharacter is not { } incoming)
        {
            return;
        }
        AudioManager.Existing?.PlaySFX("ZARQ_UI_PupSwitch", false);
        var outgoing = m_CurrentCharacter;
        SwapCurrentCharacter(outgoing, incoming, false, false);
        m_CharacterToSwapTo = null;
        if (Alive(outgoing) && outgoing.CharacterContext?.CurrentCharacterState is CharacterInactiveState parked)
        {
            parked.StandBeside(incoming);
        }
    }

    // The pup that was asked for can't come: the player keeps the old one.
    private void GiveUpSwap(Character outgoing)
    {
        TouchManager.Existing?.SetIsHandlingTouches(true);
        IfAlive(m_TransitionVisual)?.Hide(true);
        if (Alive(outgoing))
        {
            outgoing.CharacterContext?.SetState(eCharacterStateID.IDLE);
        }
    }

    private void SwapCurrentCharacter(Character current, Character other, bool isReplaceSwap, bool isTransition, bool goesOn = false)
    {
        if (!Alive(current) || !Alive(other))
        {
            return;
        }
        if (isReplaceSwap && !isTransition)
        {
            other.Transform.SetPose(current.Transform.Position, current.Transform.Rotation);
        }
        other.SetActiveStatus(true, true);
        SetAsCurrentCharacter(other);
        if (!isReplaceSwap)
        {
            IfAlive(m_TransitionVisual)?.Hide(false);
            return;
        }
        if (isTransition && !other.IsOnFoot && other.CharacterContext is { } context)
        {
            if (context.GetState(eCharacterStateID.PUP_TO_VEHICLE) is PupToVehicleState boarding)
            {
                boarding.IsAmbuloZoneTransition = true;
            }
            context.AddStateToActionQueue(eCharacterStateID.PUP_TO_VEHICLE);
        }
        TransferRuntimeInfo(current, other, !isTransition && !goesOn);
        current.SetActiveStatus(false, false);
        other.CharacterContext?.GoToNextStateInQueue();
    }

    private static void TransferRuntimeInfo(Character current, Character other, bool isTeleport)
    {
        if (current.CharacterName != other.CharacterName)
        {
            return;
        }
        var (from, to) = (current.CharacterContext, other.CharacterContext);
        if (!isTeleport)
        {
            other.ManualMoveDestination = current.ManualMoveDestination;
            other.CharacterBehaviourHandler?.CopyBehaviour(current.CharacterBehaviourHandler);
            if (from.HasActionsInQueue)
            {
                to.CopyActionQueue(from);
            }
            else
            {
                to.AddStateToActionQueue(eCharacterStateID.MOVING);
            }
        }
        from.ClearActionQueue();
        other.TryTransferRuntimeInfo(current);
    }

    private void OnCharacterFormChanged(CharacterFormChangeGameEvent change)
    {
        GameEventDispatcher.RemoveEventHandler<CharacterFormChangeGameEvent>(OnCharacterFormChanged);
        var done = m_OnSwapCharacterFormDone;
        m_OnSwapCharacterFormDone = null;
        done?.Invoke(change.IsOnFoot);
    }

    // On foot where vehicles may not go, in the vehicle everywhere else.
    private void CorrectCharacterForm()
    {
        if (Locator.Get<SandboxAreaService>() is not { } areas || m_ForceCharacterForm
            || CurrentCharacter is not { CurrentStateID: { } state } current || !current.SceneObject.ActiveInHierarchy || current.CharacterName == CharacterName.NONE
            || state == eCharacterStateID.MOVE_BY_OTHER || eCharacterStateID.IsCharacterChangingForm(state)
            // It only rolls to a stop while the next pup is on its way to the player.
            || state == eCharacterStateID.INACTIVE)
        {
            return;
        }
        if (!areas.IsInPedestrianZone(current.Transform.Position))
        {
            if (!AmbuloZoneState.IsWalking(current))
            {
                TrySwapCharacterForm(false, true, current);
            }
        }
        else if (!current.IsOnFoot)
        {
            current.GetCharacterController<BasePickupController>()?.ReturnObject();
            ForceSwapToPupOnGround(null);
        }
    }
}
