using System;
using System.Collections.Generic;

namespace Engine.Objects;

/// <summary>Hides objects from lists in development tools.</summary>
[Flags]
public enum HideFlags
{
    None = 0,

    /// <summary>Left out, with all below it, of the list of objects.</summary>
    InTree = 1,
}

/// <summary>
/// A named thing in a scene, with a place (<see cref="Transform"/>), components and children.
/// It can also be a template: a tree outside all scenes whose hooks never run and that copies are made of.
/// </summary>
public sealed class SceneObject : EngineObject
{
    internal readonly List<SceneComponent> ComponentList = [];

    /// <summary>
    /// Makes an empty object. Without a parent it stands at the top of the active scene; below something on a canvas it is
    /// on the canvas as well.
    /// </summary>
    public SceneObject(string name, Transform? parent = null, bool active = true, bool onCanvas = false)
        : this(name, active, onCanvas || parent is RectTransform)
    {
        if (Alive(parent))
        {
            Transform.SetParent(parent, keepWorldPose: false);
        }
        else
        {
            Scenes.Active.Add(this);
        }
    }

    /// <summary>For trees that are still being built: part of no scene yet.</summary>
    internal SceneObject(string name, bool active, bool onCanvas)
    {
        Name = name;
        ActiveSelf = active;
        Transform = onCanvas ? new RectTransform() : new Transform();
        Transform.SceneObject = this;
        ComponentList.Add(Transform);
    }

    public string Name
    {
        get;
        set
        {
            field = value;
            Hierarchy.NoteChange();
        }
    }

    /// <summary>A free word to find objects by.</summary>
    public string Tag { get; set; } = "";

    /// <summary>The number of its layer; the table is <see cref="Layers"/>.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                foreach (var component in ComponentList)
                {
                    component.OnLayerChanged();
                }
            }
        }
    }

    /// <summary>Names the object in saves. Empty for those that are not saved.</summary>
    public string StableId { get; set; } = "";

    public HideFlags HideFlags { get; set; }

    public Transform Transform { get; }

    /// <summary>The scene that contains the object; null for a template and its children.</summary>
    public Scene? Scene { get; internal set; }

    /// <summary>The model or template it is a copy of: that stays loaded, so that the next copy shares its meshes.</summary>
    internal SceneObject? Origin { get; set; }

    /// <summary>The object's own switch, independent of its parents.</summary>
    public bool ActiveSelf { get; private set; }

    /// <summary>Active itself and through all its parents.</summary>
    public bool ActiveInHierarchy { get; internal set; }

    public IReadOnlyList<SceneComponent> Components => ComponentList;

    /// <summary>One of the object's components listens to touches of colliders, or has done so.</summary>
    internal bool HearsTouches { get; private set; }

    public void SetActive(bool active)
    {
        if (ActiveSelf != active)
        {
            ActiveSelf = active;
            Lifecycle.OnActivityChanged(this);
        }
    }

    /// <summary>Lets the object, and all below it, outlive changes of scene. It must have no parent.</summary>
    public void KeepAcrossScenes() => Scenes.Kept.Add(this);

    public T AddComponent<T>() where T : SceneComponent => (T)AddComponent(typeof(T));

    /// <summary>Created and enabled when this returns, if the object is active; its first frame comes later.</summary>
    public SceneComponent AddComponent(Type type)
    {
        var component = Attach(type);
        Lifecycle.OnComponentAdded(component);
        return component;
    }

    internal SceneComponent Attach(Type type)
    {
        if (typeof(Transform).IsAssignableFrom(type))
        {
            throw new ArgumentException($"{Name} has its place already.", nameof(type));
        }
        var component = (SceneComponent)Activator.CreateInstance(type, nonPublic: true)!;
        component.SceneObject = this;
        ComponentList.Add(component);
        Hierarchy.NoteChange();
        if (!HearsTouches && ComponentHooks.Of(component).HearsTouches)
        {
            HearsTouches = true;
            Physics.Touching.OnListener(this);
        }
        return component;
    }

    /// <summary>The first component of this type, base type or interface, or null.</summary>
    [AliveOrNull]
    public T? GetComponent<T>() where T : class
    {
        foreach (var component in ComponentList)
        {
            if (component is T found && !component.IsMissing)
            {
                return found;
            }
        }
        return null;
    }

    [AliveOrNull]
    public SceneComponent? GetComponent(Type type)
    {
        foreach (var component in ComponentList)
        {
            if (type.IsInstanceOfType(component) && !component.IsMissing)
            {
                return component;
            }
        }
        return null;
    }

    public List<T> GetComponents<T>() where T : class
    {
        var found = new List<T>();
        Collect(found);
        return found;
    }

    /// <summary>The object itself first, then all below it in hierarchy order.</summary>
    [AliveOrNull]
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
        {
            return null;
        }
        if (GetComponent<T>() is { } own)
        {
            return own;
        }
        foreach (var child in Transform.ChildList)
        {
            if ((includeInactive || child.SceneObject.ActiveSelf) && child.SceneObject.GetComponentInChildren<T>(includeInactive) is { } found)
            {
                return found;
            }
        }
        return null;
    }

    public List<T> GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetComponentsInChildren(found, includeInactive);
        return found;
    }

    /// <summary>Adds to the caller's list, so that a frame needs no new one.</summary>
    public void GetComponentsInChildren<T>(List<T> into, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
        {
            return;
        }
        Collect(into);
        foreach (var child in Transform.ChildList)
        {
            if (includeInactive || child.SceneObject.ActiveSelf)
            {
                child.SceneObject.GetComponentsInChildren(into, includeInactive);
            }
        }
    }

    /// <summary>The object itself first, then its parents upwards.</summary>
    [AliveOrNull]
    public T? GetComponentInParent<T>(bool includeInactive = false) where T : class
    {
        for (var at = Transform; at is not null; at = at.ParentOrNull)
        {
            if ((includeInactive || at.SceneObject.ActiveInHierarchy) && at.SceneObject.GetComponent<T>() is { } found)
            {
                return found;
            }
        }
        return null;
    }

    /// <summary>
    /// Calls a method by name on every component that has it, with at most one argument.
    /// Platform stand-ins and animation events speak to objects this way. Says whether anyone listened.
    /// </summary>
    public bool SendMessage(string method, object? argument = null) => Messages.Send(this, method, argument);

    public override string ToString() => Name;

    private void Collect<T>(List<T> into) where T : class
    {
        foreach (var component in ComponentList)
        {
            if (component is T found && !component.IsMissing)
            {
                into.Add(found);
            }
        }
    }

    internal override void OnEnd() => Lifecycle.EndTree(this);
}
