using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Audio;
using ZARQ.Characters;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

public enum WinchState
{
    DETACHED = 0,
    EXTENDING = 1,
    ATTACHED = 2,
    RETRACTING = 3,
}

/// <summary>How the hook is moved.</summary>
public enum HookUpdateMode
{
    NO_CHANGE = 0,
    POSITION_ONLY = 1,
    ROTATION_MATCHES_START_ANCHOR = 2,
    ROTATION_MATCHES_ATTACH_ANCHOR = 3,
    ROTATION_MATCHES_LINE_DIRECTION = 4,
}

/// <summary>A line with a hook that flies from the pup to a thing, stays there, and comes back, perhaps with something on it.</summary>
public class ActivityWinchLineController : WorldObjectBaseController
{
    /// <summary>The line of one pup.</summary>
    [Serializable]
    public class CharacterToLineRenderer
    {
        [Authored]
        private CharacterName m_CharacterName;

        [Authored]
        private LineRenderer m_LineRenderer;

        public CharacterName CharacterName => m_CharacterName;

        [AliveOrNull]
        public LineRenderer LineRenderer => m_LineRenderer;
    }

    // Seconds back, with and without a catch.
    private const float DEFAULT_WINCH_DURATION = 0.5f;
    private const float FAIL_WINCH_DURATION = 1;

    [Authored]
    private LineRenderer m_LineRenderer;

    [Authored]
    private List<CharacterToLineRenderer> m_CharacterToLineRenderer = [];

    [Authored]
    private CharacterToTransformOverrideList m_StartAnchors = new();

    /// <summary>Where the hook goes.</summary>
    [Authored]
    private CharacterToTransformOverrideList m_AttachAnchors = new();

    /// <summary>Moves along the line, with whatever is caught.</summary>
    [Authored]
    private Transform m_HookContainer;

    [Authored]
    private SceneObject m_AttachedObject;

    [Authored]
    private CharacterToTransformOverrideList m_HookVisuals = new();

    [Authored]
    private CharacterToStringOverrideList m_ExtendSFX = new("ZARQ_Spec_WinchActivate");

    [Authored]
    private CharacterToStringOverrideList m_RetractSFX = new();

    [Authored]
    private bool m_UpdateWhileAttached;

    [Authored]
    private HookUpdateMode m_AttachedHookUpdateMode = HookUpdateMode.POSITION_ONLY;

    [Authored]
    private HookUpdateMode m_ExtendingHookUpdateMode = HookUpdateMode.ROTATION_MATCHES_LINE_DIRECTION;

    [Authored]
    private HookUpdateMode m_RetractingHookUpdateMode = HookUpdateMode.ROTATION_MATCHES_LINE_DIRECTION;

    // Also seen while it is in.
    [Authored]
    private bool m_KeepHookVisualActive;

    [Authored]
    private bool m_KeepLineVisualActive;

    [Authored]
    private bool m_RetractWhenExtended;

    [Authored]
    private bool m_RetractOnTimer;

    /// <summary>Seconds that it stays out and catches things.</summary>
    [Authored]
    private float m_RetractTimer = 0.1f;

    [Authored]
    private bool m_UseStartOffsetForWinch;

    [Authored]
    private Vector3 m_StarAnchorOffset;

    [Authored]
    private float m_ExtendDuration = 0.25f;

    [Authored]
    private float m_RetractDuration = 0.25f;

    [Authored]
    private bool m_CheckWorldObjectWhenExtended;

    [Authored]
    private BoxCollider m_TriggerCollider;

    private readonly ManualUpdateTimer m_RetractTriggerTimer = new(0);
    private WinchState m_WinchState;
    private HookUpdateMode m_HookUpdateMode;
    private Transform m_StartAnchor;
    private Transform m_AttachAnchor;
    private Transform m_Hook;

    // 0 is at the start, 1 where the hook goes.
    private float m_ExtendedFactor;
    private Action m_OnAttachCompleted;
    private Action m_OnDetachCompleted;

    public event Action OnAttachCompleted { add => Handlers.AddOnce(ref m_OnAttachCompleted, value); remove => m_OnAttachCompleted -= value; }

    public event Action OnDetachCompleted { add => Handlers.AddOnce(ref m_OnDetachCompleted, value); remove => m_OnDetachCompleted -= value; }

    /// <summary>What hangs on the hook.</summary>
    [AliveOrNull]
    public SceneObject GetObjectAttached => m_AttachedObject;

    private bool IsComplete => Alive(m_StartAnchor) && Alive(m_AttachAnchor) && Alive(m_HookContainer) && Alive(m_Hook) && Alive(m_LineRenderer);

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        SetStateDetached();
    }

    public override void Dispose()
    {
        SetStateDetached();
        base.Dispose();
    }

    public void Attach(bool snap)
    {
        if (snap)
        {
            SetStateAttached();
            return;
        }
        Move(WinchState.EXTENDING, m_ExtendingHookUpdateMode);
        Play(m_ExtendSFX);
    }

    public void Detach(bool snap)
    {
        if (snap)
        {
            SetStateDetached();
            return;
        }
        Move(WinchState.RETRACTING, m_RetractingHookUpdateMode);
        Play(m_RetractSFX);
    }

    public override void LateUpdateController(float deltaTime)
    {
        base.LateUpdateController(deltaTime);
        if (m_RetractOnTimer)
        {
            m_RetractTriggerTimer.UpdateTimer(deltaTime);
        }
        if (m_WinchState is WinchState.DETACHED or WinchState.ATTACHED)
        {
            if (m_WinchState == WinchState.ATTACHED && m_UpdateWhileAttached)
            {
                UpdateHook();
            }
            if (m_KeepHookVisualActive)
            {
                RefreshVisuals();
            }
        }
        else if (!IsComplete)
        {
            SetStateDetached();
        }
        else if (m_WinchState == WinchState.EXTENDING)
        {
            m_ExtendedFactor += deltaTime / m_ExtendDuration;
            if (m_ExtendedFactor >= 1)
            {
                SetStateAttached();
                return;
            }
            UpdateHook();
        }
        else
        {
            m_ExtendedFactor -= deltaTime / m_RetractDuration;
            if (m_ExtendedFactor <= 0)
            {
                SetStateDetached();
                return;
            }
            UpdateHook();
        }
    }

    protected override void OnTriggerEntered(Contact contact)
    {
        base.OnTriggerEntered(contact);
        // The object may have other triggers, where fingers reach it for instance.
        var isElsewhere = Alive(m_TriggerCollider) && contact.Own != m_TriggerCollider;
        if (isElsewhere || Alive(m_AttachedObject) || contact.Other.SceneObject.GetComponent<ActivityWinchPickUpController>() is not { } catchable)
        {
            return;
        }
        catchable.AttachObjectToWinch(m_HookContainer);
        m_AttachedObject = catchable.GetPickUpObject;
        m_AttachedObject.GetComponent<WorldObject>()?.ForceEndCurrentState();
    }

    private void Play(CharacterToStringOverrideList sounds)
    {
        if (Pup is { } character)
        {
            SFX.Play(sounds.GetValue(character.CharacterID));
        }
    }

    private void Move(WinchState state, HookUpdateMode mode)
    {
        (m_WinchState, m_HookUpdateMode) = (state, mode);
        PickForPup(showsLine: true);
        UpdateHook();
    }

    private void SetStateAttached()
    {
        var before = m_WinchState;
        m_ExtendedFactor = 1;
        Move(WinchState.ATTACHED, m_AttachedHookUpdateMode);
        if (before == WinchState.ATTACHED)
        {
            return;
        }
        if (m_RetractWhenExtended)
        {
            SetCatching(true);
            if (m_RetractOnTimer)
            {
                m_RetractTriggerTimer.OnDone = DisableTriggerCollision;
                m_RetractTriggerTimer.Start(m_RetractTimer);
            }
            else
            {
                Detach(snap: false);
            }
        }
        Guard.Raise(m_OnAttachCompleted);
    }

    private void SetStateDetached()
    {
        var before = m_WinchState;
        (m_WinchState, m_HookUpdateMode, m_ExtendedFactor) = (WinchState.DETACHED, HookUpdateMode.NO_CHANGE, 0);
        (m_StartAnchor, m_AttachAnchor, m_Hook) = (null, null, null);
        HideHooks();
        SetLineActive(m_LineRenderer, false);
        m_CharacterToLineRenderer.ForEach(static own => SetLineActive(own.LineRenderer, false));
        if (before != WinchState.DETACHED)
        {
            Guard.Raise(m_OnDetachCompleted);
        }
    }

    private void DisableTriggerCollision()
    {
        if (m_CheckWorldObjectWhenExtended)
        {
            SetCatching(false);
            m_RetractDuration = Alive(m_AttachedObject) ? DEFAULT_WINCH_DURATION : FAIL_WINCH_DURATION;
        }
        Detach(snap: false);
    }

    private void SetCatching(bool isOn)
    {
        if (m_CheckWorldObjectWhenExtended)
        {
            IfAlive(m_TriggerCollider)?.ComponentEnabled = isOn;
        }
    }

    private void RefreshVisuals()
    {
        HideHooks();
        if (Alive(Pup))
        {
            PickForPup(m_KeepLineVisualActive);
            PlaceHook();
            UpdateLine();
        }
    }

    private void PickForPup(bool showsLine)
    {
        HideHooks();
        var pup = Pup?.CharacterID ?? CharacterID.NONE;
        (m_StartAnchor, m_AttachAnchor, m_Hook) = (m_StartAnchors.GetValue(pup), m_AttachAnchors.GetValue(pup), m_HookVisuals.GetValue(pup));
        IfAlive(m_Hook)?.SceneObject.SetActive(true);
        if (showsLine)
        {
            SetLineActive(GetLine(), true);
        }
    }

    private void HideHooks()
    {
        IfAlive(m_HookVisuals.DefaultValue)?.SceneObject.SetActive(false);
        m_HookVisuals.CharacterOverrides.ForEach(static own => IfAlive(own.m_Transform)?.SceneObject.SetActive(false));
    }

    [AliveOrNull]
    private LineRenderer GetLine()
    {
        var pup = Pup?.CharacterName;
        return m_CharacterToLineRenderer.Find(own => own.CharacterName == pup)?.LineRenderer is { } own ? own : m_LineRenderer;
    }

    private static void SetLineActive(LineRenderer line, bool isActive) => IfAlive(line)?.SceneObject.SetActive(isActive);

    private void UpdateHook()
    {
        if (m_HookUpdateMode == HookUpdateMode.NO_CHANGE || !IsComplete)
        {
            return;
        }
        PlaceHook();
        switch (m_HookUpdateMode)
        {
            case HookUpdateMode.ROTATION_MATCHES_LINE_DIRECTION:
                m_HookContainer.Rotation = Quaternion.Look(m_AttachAnchor.Position - m_StartAnchor.Position, Vector3.Up);
                break;
            case HookUpdateMode.ROTATION_MATCHES_ATTACH_ANCHOR:
                m_HookContainer.Rotation = m_AttachAnchor.Rotation;
                break;
            case HookUpdateMode.ROTATION_MATCHES_START_ANCHOR:
                m_HookContainer.Rotation = m_StartAnchor.Rotation;
                break;
        }
        UpdateLine();
    }

    private void PlaceHook()
    {
        if (IsComplete)
        {
            var start = m_StartAnchor.Position + (m_UseStartOffsetForWinch ? m_StarAnchorOffset : Vector3.Zero);
            m_HookContainer.Position = Vector3.Lerp(start, m_AttachAnchor.Position, Maths.Clamp01(m_ExtendedFactor));
        }
    }

    private void UpdateLine()
    {
        if (IsComplete)
        {
            GetLine()?.Points = [m_StartAnchor.Position, m_HookContainer.Position];
        }
    }
}
