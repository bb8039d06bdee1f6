using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Minigames.TreatReward;

/// <summary>The huge treat, which disappears mouthful by mouthful.</summary>
public class TRTreatController : SceneComponent, IDisposable
{
    public const float TREAT_MOVING_DURATION = 0.75f;

    /// <summary>The parts of the treat, in the order in which they are eaten.</summary>
    [Authored]
    protected List<TRChunkController> m_Chunks = [];

    [Authored]
    protected Transform m_VisualAnchor;

    [Authored]
    protected TimelinePlayer m_IdleTimeline;

    [Authored]
    protected TimelinePlayer m_BittenTimeline;

    [Authored, Needed]
    protected Transform m_TreatMoveTransform;

    /// <summary>The places of the treat; the index is the number of parts left.</summary>
    [Authored]
    protected List<Transform> m_MovingAnchors = [];

    private readonly List<TRChunkController> m_RemainingChunks = [];
    private TRTreatVisual m_Visual;
    private Tween m_TreatMoveTweener;
    private Action m_OnAllChunksEaten;

    public event Action OnAllChunksEaten { add => Handlers.AddOnce(ref m_OnAllChunksEaten, value); remove => m_OnAllChunksEaten -= value; }

    [AliveOrNull]
    public TRTreatVisual TRTreatVisual => m_Visual;

    public int ChunksLeft => m_RemainingChunks.Count;

    /// <param name="visual">The rest of the treat, such as a plate; can be null.</param>
    /// <param name="particles">The crumbs; can be null.</param>
    public void Initialize(TRTreatVisual visual, ParticleEmitter particles)
    {
        m_Visual = visual;
        if (Alive(visual))
        {
            visual.Transform.SetParent(m_VisualAnchor);
            (visual.Transform.LocalPosition, visual.Transform.LocalRotation, visual.Transform.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
            visual.ApplyOffset();
            visual.SetSprites(0);
            visual.SetCharacter();
        }
        var areChunksShown = IfAlive(visual)?.ReplacesChunks != true;
        m_Chunks.ForEach(chunk => chunk.Initialize(particles, areChunksShown));
        m_RemainingChunks.Clear();
        m_RemainingChunks.AddRange(m_Chunks);
        IfAlive(m_IdleTimeline)?.Play();
    }

    public virtual void Dispose()
    {
        m_OnAllChunksEaten = null;
        m_RemainingChunks.Clear();
        m_TreatMoveTweener?.Kill();
        m_Chunks.ForEach(static chunk => IfAlive(chunk)?.Dispose());
    }

    /// <summary>Null when it is all eaten.</summary>
    [AliveOrNull]
    public TRChunkController GetNextChunk() => m_RemainingChunks.FirstOrDefault();

    public void EatTreat()
    {
        if (GetNextChunk() is not { } chunk)
        {
            return;
        }
        chunk.SetEaten(true);
        m_RemainingChunks.Remove(chunk);
        IfAlive(m_Visual)?.SetSprites(m_Chunks.Count - ChunksLeft);
        if (Alive(m_BittenTimeline))
        {
            m_BittenTimeline.Time = 0;
            m_BittenTimeline.Play();
        }
        m_TreatMoveTweener?.Kill();
        if (ChunksLeft == 0)
        {
            IfAlive(m_Visual)?.SceneObject.SetActive(false);
            Guard.Raise(m_OnAllChunksEaten);
        }
        else if (IfAlive(m_MovingAnchors.ElementAtOrDefault(ChunksLeft)) is { } place && IfAlive(m_Visual)?.MoveTreatOnBite != false)
        {
            m_TreatMoveTweener = m_TreatMoveTransform.TweenPosition(place.Position, TREAT_MOVING_DURATION);
        }
    }
}
