using System;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Engine.Numbers;

namespace Engine.Objects;

/// <summary>Being there, coming and going. At hand in every file, without its name.</summary>
public static class Life
{
    /// <summary>
    /// The test whether an object exists. A destroyed engine object doesn't, even if there are references to it; <c>?.</c>,
    /// <c>??</c> and <c>is null</c> can't see that.
    /// </summary>
    public static bool Alive([NotNullWhen(true)] object? thing)
        => thing is EngineObject engineObject ? !engineObject.IsMissing : thing is not null;

    /// <inheritdoc cref="Alive(object)"/>
    public static bool Alive([NotNullWhen(true)] EngineObject? thing) => thing is not null && !thing.IsMissing;

    /// <summary>The thing itself, or null once it is missing, so that <c>?.</c> and <c>??</c> may follow.</summary>
    [AliveOrNull]
    public static T? IfAlive<T>(T? thing) where T : class => Alive((object?)thing) ? thing : null;

    /// <summary>Throws an exception if an object is missing, with the caller's name for it.</summary>
    public static void ThrowIfMissing([NotNull] object? thing, [CallerArgumentExpression(nameof(thing))] string? name = null)
    {
        if (!Alive(thing))
        {
            throw new ArgumentNullException(name);
        }
    }

    /// <summary>Missing from now on; its last hooks run at the end of the frame. A second call does nothing.</summary>
    public static void Destroy(EngineObject? thing) => Lifecycle.Destroy(thing);

    /// <summary>Destroys an object at once; its last hooks run within this call.</summary>
    public static void DestroyNow(EngineObject? thing) => Lifecycle.DestroyNow(thing);

    /// <summary>
    /// Copies a template, a live object with all below it, a component's whole object, or a data asset.
    /// References inside the copy lead to the copy. The copy keeps its local place under the parent,
    /// and its creation hooks have run when this returns.
    /// </summary>
    public static T Instantiate<T>(T original, Transform? parent = null) where T : EngineObject
        => Cloner.Instantiate(original, parent, null);

    /// <summary>Makes a copy at a place in the world.</summary>
    public static T Instantiate<T>(T original, Vector3 position, Quaternion rotation, Transform? parent = null)
        where T : EngineObject
        => Cloner.Instantiate(original, parent, (position, rotation));
}
