using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Curves;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A rope with flags between two places.</summary>
public class Garland : SceneComponent, IDisposable
{
    // A flag without any width would be followed by the next at the same place for ever.
    private const float SmallestStep = 0.01f;

    /// <summary>A size that flags may have.</summary>
    public struct sFlagSize
    {
        [Authored]
        public string m_Name;

        [Authored]
        public Vector3 m_FlagSize;

        /// <summary>Half of its width along the rope, in metres.</summary>
        [Authored]
        public float m_DistanceFromCenter;
    }

    /// <summary>A flag that hangs there.</summary>
    public struct sFlag
    {
        public MeshRenderer m_FlagRenderer;
        public sFlagSize m_FlagSize;
    }

    [Authored]
    protected Transform m_GarlandStartAnchor;

    [Authored]
    protected Transform m_GarlandEndAnchor;

    [Authored]
    protected BezierPath m_GarlandBezierPath;

    /// <summary>How far it rises over its start; below 0 it sags.</summary>
    [Authored]
    protected float m_BezierCurveApex = -1;

    [Authored]
    protected LineRenderer m_RopeRenderer;

    [Authored]
    protected float m_RopeHalfWidth = 0.01f;

    [Authored]
    protected MeshRenderer m_FlagTemplate;

    [Authored]
    protected List<sFlagSize> m_FlagSizes = [];

    /// <summary>One mesh for each colour.</summary>
    [Authored]
    protected List<Mesh> m_FlagColors = [];

    [Authored]
    protected float m_DistanceBetweenFlags = 0.1f;

    /// <summary>How much of the rope has flags; both ends stay free.</summary>
    [Authored]
    protected float m_RopeUsableRatio = 0.9f;

    private readonly List<sFlag> m_Flags = [];

    public IReadOnlyList<sFlag> Flags => m_Flags;

    /// <summary>Hangs it up.</summary>
    public void Initialize()
    {
        if (!Alive(m_GarlandStartAnchor) || !Alive(m_GarlandEndAnchor) || !Alive(m_GarlandBezierPath))
        {
            return;
        }
        var rope = m_GarlandBezierPath;
        rope.GenerateFourPointBezier([Transform.ToLocal(m_GarlandStartAnchor.Position), Transform.ToLocal(m_GarlandEndAnchor.Position)], m_BezierCurveApex, PathSpace.Self);
        rope.PreCalculatePoints();
        if (Alive(m_RopeRenderer))
        {
            (m_RopeRenderer.IsInWorldSpace, m_RopeRenderer.Points) = (true, rope.PathWorldPoints);
        }
        if (Alive(m_FlagTemplate))
        {
            HangFlags(rope);
        }
    }

    public virtual void Dispose()
    {
        foreach (var flag in m_Flags)
        {
            if (Alive(flag.m_FlagRenderer))
            {
                DestroyNow(flag.m_FlagRenderer.SceneObject);
            }
        }
        m_Flags.Clear();
        GC.SuppressFinalize(this);
    }

    private void HangFlags(BezierPath rope)
    {
        var ratio = (1 - m_RopeUsableRatio) / 2;
        var previous = m_GarlandStartAnchor.Position;
        for (var end = 1 - ratio; ratio < end;)
        {
            var flag = new sFlag { m_FlagRenderer = Instantiate(m_FlagTemplate, Transform), m_FlagSize = m_FlagSizes.GetRandomValue(new sFlagSize { m_FlagSize = Vector3.One }) };
            m_Flags.Add(flag);
            flag.m_FlagRenderer.SceneObject.SetActive(true);
            flag.m_FlagRenderer.Mesh = m_FlagColors.GetRandomValue(flag.m_FlagRenderer.Mesh);
            var place = flag.m_FlagRenderer.Transform;
            place.LocalScale = flag.m_FlagSize.m_FlagSize;
            var from = rope.GetPointOnPath(ratio);
            var way = (from - previous).Normalized;
            var half = flag.m_FlagSize.m_DistanceFromCenter;
            place.Position = rope.GetPointOnPath(rope.GetNearestPoint(from + way * half));
            if (way != Vector3.Zero)
            {
                place.Forward = way;
            }
            // The flag hangs from the surface of the rope, across its direction.
            place.Rotate(new Vector3(0, 90, 0));
            previous = place.Position;
            place.Position += place.Up * m_RopeHalfWidth;
            ratio = MathF.Max(rope.GetNearestPoint(from + way * (half * 2 + m_DistanceBetweenFlags)), ratio + SmallestStep);
        }
    }
}
