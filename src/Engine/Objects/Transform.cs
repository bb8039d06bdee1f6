using System;
using System.Collections.Generic;
using Engine.Numbers;

namespace Engine.Objects;

/// <summary>
/// The place of an object and its parent. Only local values are stored; places in the world are calculated when they are
/// needed, so they are always right.
/// </summary>
public class Transform : SceneComponent
{
    internal readonly List<Transform> ChildList = [];

    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;

    // If a transform is out of date, all transforms below it are too, so Touch can stop there.
    private bool _isStale = true;
    private bool _isInverseStale = true;
    private Matrix _world;
    private Matrix _inverse;
    private Quaternion _worldRotation;

    // A list, since some come and go all the time, and a delegate of several leaves garbage with each.
    private List<Action<Transform>>? _listeners;

    /// <summary>Told once when the place in the world may have changed, then again only after it was read.</summary>
    internal event Action<Transform> Moved
    {
        add => (_listeners ??= []).Add(value);
        remove => _listeners?.Remove(value);
    }

    internal void ForgetListeners() => _listeners = null;

    /// <summary>
    /// Where it was before any clip moved it, or null. Copies take it along, since they may be made of something in full swing.
    /// </summary>
    internal BoneRest? Rest;

    internal Transform? ParentOrNull { get; private set; }

    /// <summary>Null at the top of a scene. Setting it keeps the place in the world.</summary>
    [AliveOrNull]
    public Transform? Parent
    {
        get => ParentOrNull;
        set => SetParent(value);
    }

    public Vector3 LocalPosition
    {
        get => _localPosition;
        set
        {
            _localPosition = value;
            Touch();
        }
    }

    public Quaternion LocalRotation
    {
        get => _localRotation;
        set
        {
            _localRotation = value;
            Touch();
        }
    }

    public Vector3 LocalScale
    {
        get => _localScale;
        set
        {
            _localScale = value;
            Touch();
        }
    }

    /// <summary>Degrees, each read back as 0 to 360.</summary>
    public Vector3 LocalEuler
    {
        get => _localRotation.Euler;
        set => LocalRotation = Quaternion.FromEuler(value);
    }

    public Vector3 Position
    {
        get => World.Position;
        set => LocalPosition = ParentOrNull is { } parent ? parent.ToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return _worldRotation;
        }
        set => LocalRotation = ParentOrNull is { } parent ? (parent.Rotation.Inverse * value).Normalized : value;
    }

    public Vector3 Euler
    {
        get => Rotation.Euler;
        set => Rotation = Quaternion.FromEuler(value);
    }

    /// <summary>The size in the world along the object's own axes; between turned and stretched parents it can only be near.</summary>
    public Vector3 LossyScale
    {
        get
        {
            Refresh();
            return new Vector3(
                Vector3.Dot(_worldRotation * Vector3.Right, _world.Right),
                Vector3.Dot(_worldRotation * Vector3.Up, _world.Up),
                Vector3.Dot(_worldRotation * Vector3.Forward, _world.Forward));
        }
    }

    public Vector3 Right => Rotation * Vector3.Right;

    public Vector3 Up => Rotation * Vector3.Up;

    public Vector3 Forward
    {
        get => Rotation * Vector3.Forward;
        set => Rotation = Quaternion.Look(value);
    }

    /// <summary>From the object's own space to the world.</summary>
    public ref readonly Matrix World
    {
        get
        {
            Refresh();
            return ref _world;
        }
    }

    /// <summary>From the world to the object's own space.</summary>
    public ref readonly Matrix Inverse
    {
        get
        {
            Refresh();
            if (_isInverseStale)
            {
                _inverse = _world.Inverse;
                _isInverseStale = false;
            }
            return ref _inverse;
        }
    }

    public Vector3 ToWorld(Vector3 localPoint) => World.Point(localPoint);
    public Vector3 ToLocal(Vector3 worldPoint) => Inverse.Point(worldPoint);
    public Vector3 VectorToLocal(Vector3 world) => Inverse.Vector(world);
    public Vector3 DirectionToWorld(Vector3 local) => Rotation * local;
    public Vector3 DirectionToLocal(Vector3 world) => Rotation.Inverse * world;

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    public void SetLocalPose(Vector3 position, Quaternion rotation)
    {
        _localPosition = position;
        LocalRotation = rotation;
    }

    public void Translate(Vector3 byWorld) => Position += byWorld;

    /// <summary>Turns around the object's own axes.</summary>
    public void Rotate(Vector3 degrees) => LocalRotation = (_localRotation * Quaternion.FromEuler(degrees)).Normalized;

    public void LookAt(Vector3 point, Vector3 up) => Rotation = Quaternion.Look(point - Position, up);
    public void LookAt(Vector3 point) => LookAt(point, Vector3.Up);

    public int ChildCount => ChildList.Count;

    public Transform GetChild(int index) => ChildList[index];

    /// <summary>The children now; walking on is safe when they change meanwhile.</summary>
    public Transform[] Children => [.. ChildList];

    public Transform Root => ParentOrNull is { } parent ? parent.Root : this;

    /// <summary>Its name after those of all its parents, to tell it from others: "Harbor/Buoy".</summary>
    public string Path => ParentOrNull is { } parent ? $"{parent.Path}/{SceneObject.Name}" : SceneObject.Name;

    /// <summary>The place among the children of the same parent, or among the objects at the top of the scene.</summary>
    public int SiblingIndex
    {
        get => ParentOrNull is { } parent ? parent.ChildList.IndexOf(this) : SceneObject.Scene?.RootList.IndexOf(SceneObject) ?? 0;
        set
        {
            Hierarchy.NoteChange();
            if (ParentOrNull is { } parent)
            {
                Move(parent.ChildList, this, value);
                Hierarchy.ChildrenChanged(parent);
            }
            else if (SceneObject.Scene is { } scene)
            {
                Move(scene.RootList, SceneObject, value);
            }
        }
    }

    /// <summary>True for the object itself as well.</summary>
    public bool IsChildOf(Transform other)
    {
        for (var at = this; at is not null; at = at.ParentOrNull)
        {
            if (at == other)
            {
                return true;
            }
        }
        return false;
    }

    /// <summary>One of the two is a part of the other, or they are the same.</summary>
    public bool IsOneWith(Transform other) => IsChildOf(other) || other.IsChildOf(this);

    /// <summary>A child by its name or by a path of names, inactive ones included.</summary>
    [AliveOrNull]
    public Transform? Find(string path)
    {
        Transform? at = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan()[part];
            at = name.IsEmpty ? at : at?.FindChild(name);
        }
        return at;
    }

    private Transform? FindChild(ReadOnlySpan<char> name)
    {
        foreach (var child in ChildList)
        {
            if (name.SequenceEqual(child.SceneObject.Name))
            {
                return child;
            }
        }
        return null;
    }

    /// <summary>Moves the object under another parent, as its last child; null is the top of its scene.</summary>
    /// <param name="keepWorldPose">Keeps its place in the world, or else the local values.</param>
    public void SetParent(Transform? parent, bool keepWorldPose = true) => Hierarchy.SetParent(this, parent, keepWorldPose);

    /// <summary>The object's place in the world may have changed.</summary>
    internal void Touch()
    {
        if (_isStale)
        {
            return;
        }
        _isStale = true;
        _isInverseStale = true;
        for (var i = (_listeners?.Count ?? 0) - 1; i >= 0; i--)
        {
            _listeners![i](this);
        }
        foreach (var child in ChildList)
        {
            child.Touch();
        }
    }

    internal void AttachTo(Transform? parent, bool keepWorldPose)
    {
        var (position, rotation, scale) = keepWorldPose ? (Position, Rotation, LossyScale) : default;
        ParentOrNull = parent;
        Rest = null;
        Touch();
        if (keepWorldPose)
        {
            Rotation = rotation;
            Position = position;
            if (parent is null)
            {
                LocalScale = scale;
            }
            else
            {
                var around = parent.LossyScale;
                LocalScale = new Vector3(Ratio(scale.X, around.X), Ratio(scale.Y, around.Y), Ratio(scale.Z, around.Z));
            }
        }
        OnAttached(keepWorldPose);
    }

    /// <summary>Called after the object got another parent.</summary>
    internal virtual void OnAttached(bool keepsWorldPose)
    {
    }

    // A parent that is only just growing may be too small to divide by.
    private static float Ratio(float wanted, float around) => wanted / around is var ratio && float.IsFinite(ratio) ? ratio : wanted;

    private static void Move<T>(List<T> list, T item, int index)
    {
        list.Remove(item);
        list.Insert(Math.Clamp(index, 0, list.Count), item);
    }

    private void Refresh()
    {
        if (!_isStale)
        {
            return;
        }
        var local = Matrix.Place(_localPosition, _localRotation, _localScale);
        if (ParentOrNull is { } parent)
        {
            parent.Refresh();
            _world = parent._world * local;
            _worldRotation = parent._worldRotation * _localRotation;
        }
        else
        {
            _world = local;
            _worldRotation = _localRotation;
        }
        _isStale = false;
        _isInverseStale = true;
    }
}
