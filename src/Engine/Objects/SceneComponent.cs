using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Physics;

namespace Engine.Objects;

/// <summary>
/// A piece of behaviour or looks on a <see cref="SceneObject"/>. Hooks run in this order: created, enabled,
/// first frame, then frame and late frame, disabled, destroyed. An exception in a hook is logged and the others go on.
/// </summary>
public abstract class SceneComponent : EngineObject
{
    private bool _componentEnabled = true;
    private bool _isResting;

    // Places in the lists of the frame, -1 when not listed.
    internal int FrameSlot = -1;
    internal int LateFrameSlot = -1;
    internal int PhysicsSlot = -1;

    /// <summary>The object this component is part of. It is there from before the creation hook on.</summary>
    public SceneObject SceneObject { get; internal set; } = null!;

    public Transform Transform => SceneObject.Transform;

    /// <summary>The component's own switch.</summary>
    [Authored]
    public bool ComponentEnabled
    {
        get => _componentEnabled;
        set
        {
            if (_componentEnabled != value)
            {
                _componentEnabled = value;
                Lifecycle.OnEnabledSwitched(this);
            }
        }
    }

    /// <summary>Switched on, on an object that is active through all its parents.</summary>
    public bool IsActiveAndEnabled => _componentEnabled && SceneObject is { } owner && owner.ActiveInHierarchy && !IsMissing;

    /// <summary>Gets no frame and late frame hooks: for those that mostly have nothing to do there, and know when they will.</summary>
    protected internal bool IsResting
    {
        get => _isResting;
        set
        {
            if (_isResting != value)
            {
                _isResting = value;
                Lifecycle.OnRestChanged(this);
            }
        }
    }

    internal bool IsCreated { get; set; }
    internal bool IsRunning { get; set; }
    internal bool IsStarted { get; set; }
    internal bool IsStartQueued { get; set; }
    internal List<Routine>? Routines { get; set; }

    /// <summary>Once, when the object is first active; all of its scene or template is built by then.</summary>
    protected internal virtual void OnCreated()
    {
    }

    /// <summary>Each time it is switched on, itself or through its object.</summary>
    protected internal virtual void OnEnabled()
    {
    }

    /// <summary>Once, before the first frame hook and never inside the call that made the component.</summary>
    protected internal virtual void OnFirstFrame()
    {
    }

    protected internal virtual void OnFrame()
    {
    }

    /// <summary>After every component's frame hook, the tweens and the animators.</summary>
    protected internal virtual void OnLateFrame()
    {
    }

    /// <summary>Before that time it needs no more of those, for it is far away.</summary>
    internal virtual double NextLateTurn => 0;

    /// <summary>Before each physics step of 1/60 s.</summary>
    protected internal virtual void OnPhysicsStep()
    {
    }

    protected internal virtual void OnDisabled()
    {
    }

    /// <summary>Once, at the very end, if the creation hook ever ran.</summary>
    protected internal virtual void OnDestroyed()
    {
    }

    /// <summary>The window got or lost the keyboard. Losing it is no pause.</summary>
    protected internal virtual void OnAppFocusChanged(bool hasFocus)
    {
    }

    /// <summary>The window was minimized or came back; always in pairs.</summary>
    protected internal virtual void OnAppPauseChanged(bool isPaused)
    {
    }

    /// <summary>The game ends; everything is still there.</summary>
    protected internal virtual void OnAppQuitting()
    {
    }

    /// <summary>The object has changed to another layer.</summary>
    internal virtual void OnLayerChanged()
    {
    }

    /// <summary>A direct child came, went or changed its place among the others.</summary>
    protected internal virtual void OnChildrenChanged()
    {
    }

    /// <summary>A trigger has met another collider. Either of the two may have moved, for any reason.</summary>
    protected internal virtual void OnTriggerEntered(Contact contact)
    {
    }

    /// <summary>The collider has left the trigger, or was switched off or removed.</summary>
    protected internal virtual void OnTriggerLeft(Contact contact)
    {
    }

    protected internal virtual void OnContactBegan(Contact contact)
    {
    }

    /// <summary>Called in each physics step while the contact lasts.</summary>
    protected internal virtual void OnContactStayed(Contact contact)
    {
    }

    protected internal virtual void OnContactEnded(Contact contact)
    {
    }

    public T AddComponent<T>() where T : SceneComponent => SceneObject.AddComponent<T>();
    [AliveOrNull]
    public T? GetComponent<T>() where T : class => SceneObject.GetComponent<T>();
    public List<T> GetComponents<T>() where T : class => SceneObject.GetComponents<T>();

    [AliveOrNull]
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
        => SceneObject.GetComponentInChildren<T>(includeInactive);

    public List<T> GetComponentsInChildren<T>(bool includeInactive = false) where T : class
        => SceneObject.GetComponentsInChildren<T>(includeInactive);

    [AliveOrNull]
    public T? GetComponentInParent<T>(bool includeInactive = false) where T : class
        => SceneObject.GetComponentInParent<T>(includeInactive);

    /// <summary>
    /// Runs an iterator across frames: up to its first wait inside this call, then one step a frame.
    /// It ends with this component, or when the object is switched off.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps) => Routine.Start(this, steps);

    /// <summary>Ends all routines of this component. Routines that wait for them go on.</summary>
    public void StopAllRoutines() => Routine.StopAll(this);

    public override string ToString() => $"{SceneObject?.Name} ({GetType().Name})";
}

/// <summary>
/// Marks a field or property that content can set, that is copied, and that timelines can change. Public fields need no mark;
/// <see cref="NotAuthoredAttribute"/> excludes one.
/// </summary>
/// <param name="contentName">A short name in content; without it the name in the code is used, without "m_" or "_".</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute(string? contentName = null) : Attribute
{
    public string? ContentName { get; } = contentName;
}

/// <summary>
/// Marks a reference without which the component can't work: the content check reports every object that lacks it. For an
/// optional reference the code checks <c>Alive</c>, and no mark is needed.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NeededAttribute : Attribute;

/// <summary>Marks a public field that is no business of content.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;
