/*
 * Copies in two passes: first the new objects and components are built and noted in a map from
 * original to copy, then their authored members are filled with the help of that map. A reference
 * into the copied tree thus leads to the twin, and a reference to an engine object outside it
 * stays shared. Trees are placed in a scene or under a parent only after filling, and data assets
 * are enabled only then. The map and the list of pairs belong to one run, so a cloner must be
 * emptied before it serves again.
 */
using System;
using System.Collections;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Reflection;
using Engine.Content;
using Engine.Numbers;

namespace Engine.Objects;

/// <summary>Copies trees of objects and data assets, with everything inside leading to the copy.</summary>
internal sealed class Cloner
{
    // A place is made of thousands of copies, so their lists serve one after the other. A copy can be made within another.
    [ThreadStatic]
    private static Cloner? s_spare;

    // Lists whose items can be shared, by the type of the list.
    private static readonly ConcurrentDictionary<Type, bool> s_arePlain = new();

    /// <summary>
    /// Compares by reference, since two separate records that call themselves equal must still
    /// become two copies.
    /// </summary>
    private readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);
    private readonly List<(object From, object To)> _toFill = [];

    public static T Instantiate<T>(T original, Transform? parent, (Vector3 Position, Quaternion Rotation)? pose)
        where T : EngineObject
    {
        if (!Alive(original))
        {
            throw new ArgumentException("What is to be copied is missing.", nameof(original));
        }
        // An asset has no place in a tree, so parent and pose play no part here.
        if (original is DataAsset asset)
        {
            return (T)(EngineObject)new Cloner().CopyAsset(asset);
        }

        // Asking for a component copies the whole object that owns it, children included.
        var source = original as SceneObject ?? (original as SceneComponent)?.SceneObject
            ?? throw new ArgumentException($"A {original.GetType().Name} can't be copied this way.", nameof(original));
        var cloner = new Cloner();
        var root = cloner.CopyTree(source);
        root.Name += "(Clone)";
        Place(root, parent, pose);
        // Returns the twin of what was passed in: the copied component for a component, the root
        // for an object.
        return (T)cloner._copies[original];
    }

    /// <summary>Lets a finished tree that belongs nowhere yet come to life as a copy.</summary>
    public static SceneObject GoLive(SceneObject root, Transform? parent)
    {
        root.Name += "(Clone)";
        Place(root, parent, null);
        return root;
    }

    /// <summary>A finished copy that belongs nowhere yet, under its old name: for content that places one template inside another.</summary>
    public static SceneObject CopyDetached(SceneObject source)
    {
        var cloner = s_spare ?? new Cloner();
        // Taken out while in use, so a CopyDetached that runs inside this one makes its own cloner
        // instead of mixing its entries with ours. If copying throws, the half-filled cloner is
        // not put back.
        s_spare = null;
        var copy = cloner.CopyTree(source);
        // Old entries would hand copies of this run to the next one and keep both trees in memory.
        cloner._copies.Clear();
        cloner._toFill.Clear();
        s_spare = cloner;
        return copy;
    }

    /// <summary>Copies a record with authored fields. Objects to which it refers are shared.</summary>
    public static T CopyRecord<T>(T record) where T : class => (T)new Cloner().CopyRecord(record, record.GetType());

    private static void Place(SceneObject root, Transform? parent, (Vector3 Position, Quaternion Rotation)? pose)
    {
        var transform = root.Transform;
        // Without a living parent the root's local pose is its world pose, so the given pose can
        // be set unchanged.
        if (!Alive(parent))
        {
            if (pose is { } inWorld)
            {
                transform.SetLocalPose(inWorld.Position, inWorld.Rotation);
            }
            Scenes.Active.Add(root);
            return;
        }
        if (pose is { } there)
        {
            // The pose is given in world space and has to be turned into the parent's space,
            // because SetParent below keeps the local values. Without a pose the copy keeps the
            // local pose of its source.
            transform.SetLocalPose(parent.ToLocal(there.Position), parent.Rotation.Inverse * there.Rotation);
        }
        transform.SetParent(parent, keepWorldPose: false);
    }

    private SceneObject CopyTree(SceneObject source)
    {
        var root = BuildObject(source, null);
        // A source outside any scene counts as the template itself; one in a scene passes on the
        // origin it already has. This replaces the value BuildObject gave the root.
        root.Origin = source.Scene is null ? source : source.Origin;
        Fill();
        return root;
    }

    // Everything is built before anything is filled: fields may lead anywhere in the tree.
    private SceneObject BuildObject(SceneObject source, Transform? parent)
    {
        var copy = new SceneObject(source.Name, source.ActiveSelf, source.Transform is RectTransform)
        {
            Tag = source.Tag,
            Layer = source.Layer,
            StableId = source.StableId,
            HideFlags = source.HideFlags,
            Origin = source.Origin,
        };
        _copies[source] = copy;
        copy.Transform.SetLocalPose(source.Transform.LocalPosition, source.Transform.LocalRotation);
        copy.Transform.LocalScale = source.Transform.LocalScale;
        foreach (var component in source.ComponentList)
        {
            if (component.IsMissing)
            {
                continue;
            }
            // The new object already has its transform, of the kind chosen in the constructor
            // call, so that one becomes the twin instead of a second being attached.
            var twin = component is Transform ? copy.Transform : copy.Attach(component.GetType());
            _copies[component] = twin;
            _toFill.Add((component, twin));
            if (component is GrowingComponent growing)
            {
                // Runs during building, before the authored members of the twin are filled.
                growing.OnCopied((GrowingComponent)twin);
            }
        }
        if (parent is not null)
        {
            copy.Transform.AttachTo(parent, keepWorldPose: false);
            parent.ChildList.Add(copy.Transform);
        }
        copy.Transform.Rest = source.Transform.Rest;
        foreach (var child in source.Transform.ChildList)
        {
            BuildObject(child.SceneObject, copy.Transform);
        }
        return copy;
    }

    private DataAsset CopyAsset(DataAsset source)
    {
        var copy = (DataAsset)Activator.CreateInstance(source.GetType(), nonPublic: true)!;
        copy.AssetName = source.AssetName;
        _copies[source] = copy;
        _toFill.Add((source, copy));
        Fill();
        // Comes after Fill, so that the asset is enabled with its values in place.
        copy.Enable();
        return copy;
    }

    private void Fill()
    {
        for (var i = 0; i < _toFill.Count; i++)
        {
            CopyMembers(_toFill[i].From, _toFill[i].To);
        }
    }

    /// <summary>
    /// Copies only the members that AuthoredType lists. The source's hook runs before its members
    /// are read, and the copy's hook after the last one is set.
    /// </summary>
    private void CopyMembers(object from, object to)
    {
        (from as IContentHooks)?.BeforeWrite();
        var members = AuthoredType.Of(from.GetType()).Members;
        for (var i = 0; i < members.Count; i++)
        {
            var member = members[i];
            if (AuthoredType.Of(member.Type).IsPlain)
            {
                member.Share(from, to);
            }
            else
            {
                member.Set(to, CopyValue(member.Get(from)));
            }
        }
        (to as IContentHooks)?.AfterRead();
    }

    private object? CopyValue(object? value)
    {
        switch (value)
        {
            // These are shared. A copied delegate therefore still calls the target it had in the
            // original.
            case null or string or Type or Delegate:
                return value;
            case EngineObject:
                // References to objects outside the copied tree stay the same.
                return _copies.GetValueOrDefault(value, value);
            case IValueCopy own:
                return own.Copy();
        }

        var type = value.GetType();
        if (type.IsPrimitive || type.IsEnum || AuthoredType.Of(type).HoldsOwnMembers)
        {
            return value;
        }
        if (type.IsValueType)
        {
            return CopyStruct(value, type);
        }
        // Keeps shared references shared and ends cycles: two fields that lead to one list lead to
        // one new list in the copy. Structs are handled earlier, as a box has no lasting identity.
        if (_copies.TryGetValue(value, out var known))
        {
            return known;
        }
        return value switch
        {
            Array array => CopyArray(array),
            IList list when type.IsGenericType => CopyList(list),
            IDictionary map when type.IsGenericType => CopyMap(map),
            _ => CopyRecord(value, type),
        };
    }

    private object CopyStruct(object value, Type type)
    {
        // Most structs are numbers through and through; their box can be shared.
        if (AuthoredType.Of(type).IsPlain)
        {
            return value;
        }
        // The clone also brings along members that AuthoredType doesn't list; CopyRecord, in
        // contrast, leaves those as the constructor set them.
        var copy = MemberwiseCopy(value);
        CopyMembers(value, copy);
        return copy;
    }

    private Array CopyArray(Array array)
    {
        var copy = (Array)array.Clone();
        // Noted before the items are copied, so that an item leading back to this array finds the
        // new one. The lists, maps and records below keep the same order.
        _copies[array] = copy;
        // Plain items are complete after Clone. Others are replaced one by one in arrays of one
        // dimension; with more dimensions the cloned items stay.
        if (!AuthoredType.Of(array.GetType().GetElementType()!).IsPlain && array.Rank == 1)
        {
            for (var i = 0; i < copy.Length; i++)
            {
                copy.SetValue(CopyValue(array.GetValue(i)), i);
            }
        }
        return copy;
    }

    private IList CopyList(IList list)
    {
        var type = list.GetType();
        // A List of plain items can be copied in one go by its constructor. The answer is kept per
        // list type, so the reflection isn't repeated for each list.
        if (s_arePlain.GetOrAdd(type, static type => type.GetGenericTypeDefinition() == typeof(List<>) && AuthoredType.Of(type.GetGenericArguments()[0]).IsPlain))
        {
            return (IList)(_copies[list] = Activator.CreateInstance(type, list)!);
        }
        var copy = (IList)Activator.CreateInstance(type)!;
        _copies[list] = copy;
        for (var i = 0; i < list.Count; i++)
        {
            copy.Add(CopyValue(list[i]));
        }
        return copy;
    }

    private IDictionary CopyMap(IDictionary map)
    {
        var copy = (IDictionary)Activator.CreateInstance(map.GetType())!;
        _copies[map] = copy;
        foreach (DictionaryEntry entry in map)
        {
            // Keys are copied as well, so a map keyed by objects of the tree is keyed by their
            // twins afterwards.
            copy.Add(CopyValue(entry.Key)!, CopyValue(entry.Value));
        }
        return copy;
    }

    private object CopyRecord(object value, Type type)
    {
        // Without a parameterless constructor no new instance can be made here, so the copy shares
        // the original record.
        if (type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is null)
        {
            return value;
        }
        var copy = Activator.CreateInstance(type, nonPublic: true)!;
        _copies[value] = copy;
        CopyMembers(value, copy);
        return copy;
    }

    /// <summary>
    /// MemberwiseClone is protected, so it is reached by reflection; called on a boxed struct it
    /// gives a new box.
    /// </summary>
    private static readonly MethodInfo s_memberwiseClone
        = typeof(object).GetMethod(nameof(MemberwiseClone), BindingFlags.Instance | BindingFlags.NonPublic)!;

    private static object MemberwiseCopy(object value) => s_memberwiseClone.Invoke(value, null)!;
}
