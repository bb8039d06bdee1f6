using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Audio;

namespace ZARQ.WorldObjects;

/// <summary>A bowl of small things to put on a surface. A finger takes a copy of the one that lies in it.</summary>
public class StampBrushBehaviour : BaseBrushBehaviour
{
    [Authored, Needed]
    private StampBrushesController m_StampBrushesController;

    /// <summary>A finger that slides leaves a row of them.</summary>
    [Authored]
    private bool m_CanStampByTouchMove = true;

    /// <summary>Metres between two of a row.</summary>
    [Authored]
    private float m_MinDistanceForTouchMoveStamp = 0.075f;

    [Authored, Needed]
    private WorldObject m_StampTemplate;

    /// <summary>About which axes each is turned by chance.</summary>
    [Authored]
    private Vector3 m_RandomEulerAngleMultiplier = Vector3.Up;

    [Authored]
    private List<ParticleEmitter> m_Particles = [];

    [Authored]
    private List<Transform> m_ParticlesAnchors = [];

    [Authored]
    private List<string> m_RandomStampSFX = [];

    public bool CanStampByTouchMove => m_CanStampByTouchMove;

    public float MinDistanceForTouchMoveStamp => m_MinDistanceForTouchMoveStamp;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        IfAlive(m_StampBrushesController)?.RegisterStampBrushBehaviour(this);
    }

    public override void Dispose()
    {
        IfAlive(m_StampBrushesController)?.UnregisterStampBrushBehaviour(this);
        base.Dispose();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Alive(m_StampBrushesController) && Alive(m_StampTemplate))
        {
            m_StampBrushesController.SetBrush(this);
        }
    }

    /// <summary>A new one, at work already.</summary>
    public WorldObject OnStamping(Vector3 position)
    {
        var stamp = Instantiate(m_StampTemplate, Transform);
        stamp.SceneObject.SetActive(true);
        stamp.Transform.Position = position;
        var turn = new Vector3(SharedRandom.Range(0f, 360f), SharedRandom.Range(0f, 360f), SharedRandom.Range(0f, 360f));
        stamp.Transform.Rotation = Quaternion.FromEuler(Vector3.Scale(turn, m_RandomEulerAngleMultiplier));
        stamp.TryInitialize();
        SFX.PlayRandom(m_RandomStampSFX);
        m_ParticlesAnchors.ForEach(anchor => IfAlive(anchor)?.Position = position);
        m_Particles.ForEach(static particles => IfAlive(particles)?.Play());
        return stamp;
    }
}
