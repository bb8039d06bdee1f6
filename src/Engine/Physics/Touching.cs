using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Physics;

/// <summary>Two colliders that touch; the older one is A.</summary>
internal sealed class TouchPair(Collider a, Collider b)
{
    public Collider A { get; } = a;
    public Collider B { get; } = b;
    public bool IsTrigger { get; } = a.IsTrigger || b.IsTrigger;
    public bool IsConfirmed { get; set; }
    public Numbers.Vector3 Point { get; set; }

    /// <summary>Points from B to A.</summary>
    public Numbers.Vector3 Normal { get; set; }
}

/// <summary>
/// Reports when colliders begin, continue and cease to touch each other, whatever moves them: a body, a tween or a parent.
/// Things that stand at their first place don't count as touching; one of the two must have moved or belong to a body.
/// Without a body there are only triggers, no contacts.
/// </summary>
internal static class Touching
{
    /// <summary>Bodies that lie on each other are this far apart, give or take.</summary>
    private const float Skin = 0.02f;

    private enum Moment
    {
        Began,
        Stayed,
        Ended,
    }

    // Changed since the last step.
    private static readonly List<Collider> s_touchers = [];
    private static readonly List<Collider> s_near = [];

    // Without triggers, as nobody hears that one goes on.
    private static readonly List<TouchPair> s_pairs = [];
    private static readonly List<(Moment Moment, TouchPair Pair)> s_news = [];

    // How colliders are marked in their tree: few are heard, and most that move matter only to those.
    private const int Unheard = 1;
    private const int Heard = 2;

    /// <summary>The collider changed, so that it may touch others now.</summary>
    public static void Consider(Collider collider)
    {
        if (collider.BodyKnownSince != Hierarchy.Version)
        {
            collider.BodyKnownSince = Hierarchy.Version;
            collider.KnownBody = collider.Body;
        }
        ColliderSet.Tree.Mark(collider.TreeLeaf, IsHeard(collider) ? Heard : Unheard);
        if (!collider.IsListedAsToucher && (collider.HasMoved || Alive(collider.KnownBody)))
        {
            collider.IsListedAsToucher = true;
            s_touchers.Add(collider);
        }
    }

    /// <summary>A component of an object has begun to listen to touches.</summary>
    public static void OnListener(SceneObject thing)
    {
        // The thing's colliders are looked at anyway when it is switched on.
        if (thing.ActiveInHierarchy)
        {
            foreach (var collider in thing.GetComponentsInChildren<Collider>())
            {
                ColliderSet.OnMoved(collider);
            }
        }
    }

    /// <summary>Called in each physics step, after the bodies have moved.</summary>
    public static void Update()
    {
        ColliderSet.Sync();
        foreach (var collider in s_touchers)
        {
            collider.IsListedAsToucher = false;
            if (collider.TreeLeaf >= 0 && collider.TouchedVersion != collider.Version)
            {
                collider.TouchedVersion = collider.Version;
                LookAround(collider);
            }
        }
        s_touchers.Clear();
        foreach (var pair in s_pairs)
        {
            s_news.Add((Moment.Stayed, pair));
        }
        foreach (var (moment, pair) in s_news)
        {
            if (moment == Moment.Began && !pair.IsTrigger && pair.A.Pairs.Contains(pair))
            {
                s_pairs.Add(pair);
            }
        }
        Tell();
    }

    /// <summary>A collider was switched off or removed: the end of its contacts is reported at once.</summary>
    public static void OnRemoved(Collider collider)
    {
        collider.TouchedVersion = -1;
        while (collider.Pairs.Count > 0)
        {
            var pair = collider.Pairs[^1];
            End(pair);
            Tell(Moment.Ended, pair);
        }
    }

    public static void Reset()
    {
        s_touchers.ForEach(static collider => collider.IsListedAsToucher = false);
        s_touchers.Clear();
        s_pairs.Clear();
        s_news.Clear();
    }

    private static void LookAround(Collider collider)
    {
        foreach (var pair in collider.Pairs)
        {
            pair.IsConfirmed = false;
        }
        s_near.Clear();
        var around = collider.Bounds;
        around.Expand(Skin * 2);
        ColliderSet.Tree.Find(around, s_near, IsHeard(collider) ? Heard | Unheard : Heard);
        foreach (var other in s_near)
        {
            if (other != collider && Matter(collider, other) && Touch(collider, other, out var point, out var normal))
            {
                var pair = Find(collider, other);
                if (pair is null)
                {
                    pair = collider.InstanceId < other.InstanceId ? new TouchPair(collider, other) : new TouchPair(other, collider);
                    collider.Pairs.Add(pair);
                    other.Pairs.Add(pair);
                    s_news.Add((Moment.Began, pair));
                }
                pair.IsConfirmed = true;
                pair.Point = point;
                pair.Normal = pair.A == collider ? normal : -normal;
            }
        }
        for (var i = collider.Pairs.Count - 1; i >= 0; i--)
        {
            var pair = collider.Pairs[i];
            if (!pair.IsConfirmed)
            {
                End(pair);
                s_news.Add((Moment.Ended, pair));
            }
        }
    }

    private static bool Matter(Collider a, Collider b)
    {
        if (a.IsMissing || b.IsMissing)
        {
            return false;
        }
        bool hasBody = Alive(a.KnownBody) || Alive(b.KnownBody);
        bool isSameBody = Alive(a.KnownBody) && a.KnownBody == b.KnownBody;
        return !isSameBody && (a.IsTrigger || b.IsTrigger || hasBody) && (IsHeard(a) || IsHeard(b));
    }

    // Touches that nobody wants to know of aren't looked for: a car stands on many triangles of the ground.
    private static bool IsHeard(Collider collider)
        => collider.SceneObject.HearsTouches || (Alive(collider.KnownBody) && collider.KnownBody.SceneObject.HearsTouches);

    private static bool Touch(Collider a, Collider b, out Numbers.Vector3 point, out Numbers.Vector3 normal)
    {
        // Two meshes have no inside to touch each other with.
        var isTurned = a is MeshCollider;
        var (mover, other) = isTurned ? (b, a) : (a, b);
        point = normal = default;
        if (mover is MeshCollider)
        {
            return false;
        }
        Span<Numbers.Vector3> corners = stackalloc Numbers.Vector3[8];
        var shape = new Convex(mover.GetPart(0, corners, out var radius), radius);
        if ((a.IsTrigger || b.IsTrigger) && other.Contains(shape.Points[0]))
        {
            // Deep inside of a zone, as most are.
            point = shape.Points[0];
            return true;
        }
        var reach = a.IsTrigger || b.IsTrigger ? 0 : Skin;
        var touches = other.Nearest(shape, reach, out point, out normal, out _);
        normal = isTurned ? -normal : normal;
        return touches;
    }

    private static TouchPair? Find(Collider a, Collider b)
    {
        var (fewer, other) = a.Pairs.Count < b.Pairs.Count ? (a, b) : (b, a);
        foreach (var pair in fewer.Pairs)
        {
            if (pair.A == other || pair.B == other)
            {
                return pair;
            }
        }
        return null;
    }

    private static void End(TouchPair pair)
    {
        pair.A.Pairs.Remove(pair);
        pair.B.Pairs.Remove(pair);
        if (!pair.IsTrigger)
        {
            s_pairs.Remove(pair);
        }
    }

    private static void Tell()
    {
        for (var i = 0; i < s_news.Count; i++)
        {
            // A listener may have switched one of the two off, which has told its end already.
            if (s_news[i].Moment == Moment.Ended || s_news[i].Pair.A.Pairs.Contains(s_news[i].Pair))
            {
                Tell(s_news[i].Moment, s_news[i].Pair);
            }
        }
        s_news.Clear();
    }

    private static void Tell(Moment moment, TouchPair pair)
    {
        var speed = VelocityOf(pair.A) - VelocityOf(pair.B);
        Tell(moment, pair.IsTrigger, new Contact(pair.A, pair.B, pair.Point, pair.Normal, speed));
        Tell(moment, pair.IsTrigger, new Contact(pair.B, pair.A, pair.Point, -pair.Normal, -speed));
    }

    private static Numbers.Vector3 VelocityOf(Collider collider) => Alive(collider.KnownBody) ? collider.KnownBody.Velocity : default;

    // The collider's own object hears it, and the body it belongs to.
    private static void Tell(Moment moment, bool isTrigger, Contact contact)
    {
        var own = contact.Own.SceneObject;
        Tell(own, moment, isTrigger, contact);
        if (Alive(contact.Own.KnownBody) && contact.Own.KnownBody.SceneObject != own)
        {
            Tell(contact.Own.KnownBody.SceneObject, moment, isTrigger, contact);
        }
    }

    private static void Tell(SceneObject listener, Moment moment, bool isTrigger, Contact contact)
    {
        for (var i = 0; i < listener.Components.Count; i++)
        {
            var component = listener.Components[i];
            if (component.IsRunning && !component.IsMissing && ComponentHooks.Of(component).HearsTouches)
            {
                Guard.Run(component, (moment, isTrigger, contact), static (c, news) => Call(c, news.moment, news.isTrigger, news.contact));
            }
        }
    }

    private static void Call(SceneComponent component, Moment moment, bool isTrigger, Contact contact)
    {
        switch (moment)
        {
            case Moment.Began when isTrigger:
                component.OnTriggerEntered(contact);
                break;
            case Moment.Began:
                component.OnContactBegan(contact);
                break;
            case Moment.Stayed:
                component.OnContactStayed(contact);
                break;
            case Moment.Ended when isTrigger:
                component.OnTriggerLeft(contact);
                break;
            default:
                component.OnContactEnded(contact);
                break;
        }
    }
}
