/*
 * Advances the Jitter world by one step for the listed bodies. Step calls BeforeStep on each body,
 * lays static pieces of scenery around the awake dynamic ones, steps the world, then calls
 * AfterStep on each. The pieces live in one dictionary, keyed by collider and ground cell. A
 * collider's version tells when a piece must be rebuilt, while the step count and contacts tell
 * when it may go. These static fields belong to one world, so Reset drops them all together with
 * it.
 */
using System;
using System.Collections.Generic;
using System.Reflection;
using Engine.Assets;
using Engine.Numbers;
using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Engine.Physics;

/// <summary>
/// Simulates all moving bodies. The things around them are added only near a moving body, piece by piece, and removed when
/// no body has come near for a while.
/// </summary>
internal static class Simulation
{
    /// <summary>Meshes come in pieces of this size.</summary>
    private const float PieceSize = 6;

    /// <summary>
    /// Counts only steps run while there are bodies. As TakeOut looks every 60 steps, a piece
    /// without contacts leaves 301 to 360 steps after its last use.
    /// </summary>
    private const int StepsKept = 300;

    private sealed class Piece
    {
        public required Jitter2.Dynamics.RigidBody Body;
        /// <summary>
        /// The collider's version from which the shapes were built; any difference means they are
        /// outdated.
        /// </summary>
        public int Version;
        public int LastUsed;
    }

    /// <summary>
    /// X and Z count cells of PieceSize for a mesh; any other collider has a single piece at 0, 0.
    /// </summary>
    private static readonly Dictionary<(Collider Collider, int X, int Z), Piece> s_surroundings = [];
    /// <summary>
    /// Keys gathered while walking the dictionary. Forget removes them afterwards and empties the
    /// list for the next user.
    /// </summary>
    private static readonly List<(Collider, int, int)> s_leaving = [];
    private static readonly List<Collider> s_near = [];
    private static int s_step;
    /// <summary>
    /// Null until World is first read and again after Reset, so that Reset needn't create a world
    /// only to dispose of it.
    /// </summary>
    private static World? s_world;

    // The same push must roll a ball the same way each time, or no game could be played again.
    public static World World => s_world ??= new World { AllowDeactivation = true, SubstepCount = 2, SolveMode = SolveMode.Deterministic };

    /// <summary>The library that calculates the physics.</summary>
    public static Assembly Library => typeof(World).Assembly;

    public static List<SimulatedBody> Bodies { get; } = [];

    public static void Step()
    {
        if (Bodies.Count == 0)
        {
            return;
        }
        s_step++;
        World.Gravity = SimulatedBody.To(PhysicsWorld.Gravity);
        for (var i = 0; i < Bodies.Count; i++)
        {
            Bodies[i].BeforeStep();
        }
        // The ground has to be there before the world steps, or a body could sink into a place
        // that has no piece yet.
        BringSurroundings();
        World.Step(Clock.PhysicsStep, false);
        for (var i = 0; i < Bodies.Count; i++)
        {
            Bodies[i].AfterStep();
        }
    }

    /// <summary>Wakes all bodies that lay on a removed collider or leant against it, so that they fall.</summary>
    public static void OnRemoved(Collider collider)
    {
        foreach (var (key, piece) in s_surroundings)
        {
            if (key.Collider == collider)
            {
                s_leaving.Add(key);
                // The contacts name the bodies to wake, so they are read before the piece's body
                // leaves the world.
                Wake(piece);
                World.Remove(piece.Body);
            }
        }
        Forget();
    }

    public static void Reset()
    {
        s_world?.Dispose();
        s_world = null;
        Bodies.Clear();
        // The pieces hold bodies of the disposed world, which the next one can't use.
        s_surroundings.Clear();
        s_step = 0;
    }

    private static void BringSurroundings()
    {
        ColliderSet.Sync();
        foreach (var (key, piece) in s_surroundings)
        {
            if (piece.Version != key.Collider.Version)
            {
                // This only wakes what touches the piece. Bring replaces the shapes, once an awake
                // body is near.
                Wake(piece);
            }
        }
        var hasNew = false;
        foreach (var body in Bodies)
        {
            if (!body.IsDynamic || !body.IsAwake || !body.Owner.DetectsCollisions)
            {
                continue;
            }
            if (body.IsNew)
            {
                // While loading is sliced, one new body per step gets its surroundings. The others
                // are held and stay new, so a later step takes them up.
                if (hasNew && Loading.IsSliced)
                {
                    // A whole place has come, and a frame has no time for the ground below all that lies there.
                    body.Hold();
                    continue;
                }
                (hasNew, body.IsNew) = (true, false);
            }
            var around = BoundsOf(body);
            s_near.Clear();
            ColliderSet.Tree.Find(around, s_near);
            foreach (var collider in s_near)
            {
                // A collider with a living body is no fixed scenery, and a static copy would stand
                // in that body's way.
                if (!collider.IsTrigger && !collider.IsMissing && !Alive(collider.KnownBody))
                {
                    Bring(collider, around);
                }
            }
        }
        if (s_step % 60 == 0)
        {
            TakeOut();
        }
    }

    private static Bounds BoundsOf(SimulatedBody body)
    {
        var bounds = body.Bounds;
        // Looks four steps ahead, with a margin of 1: at speed 10 and a step of 0.02, the bounds
        // expand by 1 + 4 * 10 * 0.02 = 1.8.
        bounds.Expand(1 + 4 * body.Velocity.Length * Clock.PhysicsStep);
        return bounds;
    }

    private static void Bring(Collider collider, Bounds around)
    {
        if (collider is not MeshCollider)
        {
            Bring(collider, 0, 0);
            return;
        }
        // Keeps to cells that both the body's bounds and the mesh reach. Floor rounds down below
        // zero too, where a bare cast would not: X from -1 to 13 gives cells -1 to 2.
        Vector3 min = Vector3.Max(around.Min, collider.Bounds.Min) / PieceSize, max = Vector3.Min(around.Max, collider.Bounds.Max) / PieceSize;
        for (var x = (int)MathF.Floor(min.X); x <= (int)MathF.Floor(max.X); x++)
        {
            for (var z = (int)MathF.Floor(min.Z); z <= (int)MathF.Floor(max.Z); z++)
            {
                Bring(collider, x, z);
            }
        }
    }

    private static void Bring(Collider collider, int x, int z)
    {
        if (!s_surroundings.TryGetValue((collider, x, z), out var piece))
        {
            piece = new Piece { Body = World.CreateRigidBody(), Version = -1 };
            piece.Body.MotionType = MotionType.Static;
            ShapeMaker.SetSurface(piece.Body, collider);
            s_surroundings.Add((collider, x, z), piece);
        }
        // Renewed even if the shapes are up to date, as this is what keeps the piece from being
        // taken out.
        piece.LastUsed = s_step;
        if (piece.Version == collider.Version)
        {
            return;
        }
        piece.Version = collider.Version;
        var shapes = new List<RigidBodyShape>();
        if (collider is MeshCollider mesh)
        {
            var area = mesh.Bounds;
            // Cells divide X and Z only and keep the mesh's whole height: x = 2 covers 12 to 18.
            area = Bounds.FromCorners(new Vector3(x * PieceSize, area.Min.Y, z * PieceSize), new Vector3((x + 1) * PieceSize, area.Max.Y, (z + 1) * PieceSize));
            ShapeMaker.AddTriangles(shapes, mesh, area, static world => world);
        }
        else
        {
            ShapeMaker.AddTo(shapes, collider, Vector3.Zero, Quaternion.Identity);
        }
        piece.Body.ClearShapes(MassInertiaUpdateMode.Preserve);
        piece.Body.AddShapes(shapes, MassInertiaUpdateMode.Preserve);
    }

    private static void TakeOut()
    {
        foreach (var (key, piece) in s_surroundings)
        {
            // A sleeping body brings nothing and so doesn't renew LastUsed; its contacts keep the
            // ground under it.
            if (s_step - piece.LastUsed > StepsKept && piece.Body.Contacts.Count == 0)
            {
                World.Remove(piece.Body);
                s_leaving.Add(key);
            }
        }
        Forget();
    }

    private static void Wake(Piece piece)
    {
        foreach (var contact in piece.Body.Contacts)
        {
            (contact.Body1 == piece.Body ? contact.Body2 : contact.Body1).SetActivationState(true);
        }
    }

    private static void Forget()
    {
        foreach (var key in s_leaving)
        {
            s_surroundings.Remove(key);
        }
        s_leaving.Clear();
    }
}
