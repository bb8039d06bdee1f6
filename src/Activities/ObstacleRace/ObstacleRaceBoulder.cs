using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Curves;
using Roded.Pausing;
using ZARQ.Audio;

namespace ZARQ.WorldObjects;

/// <summary>A stone on its way down the gorge. In reach of the pup it shines; thrown, it flies off on another path.</summary>
public class ObstacleRaceBoulder : SceneComponent
{
    public enum eParticleSetup
    {
        NONE = -1,
        STRONG = 0,
        SOFT = 1,
        COUNT = 2,
    }

    private const float DISTANCE_THRESHOLD = 0.01f;
    private const float SAME_POINT_SQUARED = 1e-10f;
    private const float GROUND = 0.04f;
    private const string INTERACTION_ZONE = "BoulderInteractionZone";
    private const string ROLL = "Roll";
    private const string TRAIL = "Trail";
    private const string HIT = "Hit";
    private const string FRESNEL_COLOR = "_FresnelColor";
    private const string FRESNEL_POWER = "_FresnelPower";
    private const string FRESNEL_CONTRAST = "_FresnelContrast";
    private const string SHINES = "enable";

    private static readonly Vector3 UPRIGHT = new(-90, 0);

    /// <summary>Whether it is only scenery.</summary>
    [Authored]
    protected bool m_NotInteractable;

    [Authored]
    protected Animator m_Anim;

    [Authored, Needed]
    protected MeshRenderer m_Renderer;

    /// <summary>What it looks like from its throw on. Without one it stays a stone.</summary>
    [Authored]
    protected SceneObject m_WakesAs;

    [Authored, Needed]
    protected Transform m_ParticleAnchor;

    [Authored]
    protected ParticleEmitter m_TrailStrong;

    [Authored]
    protected ParticleEmitter m_TrailSoft;

    [Authored]
    protected ParticleEmitter m_GroundHitStrong;

    [Authored]
    protected ParticleEmitter m_GroundHitSoft;

    [Authored]
    protected ParticleEmitter m_GroundRoll;

    protected ParticleEmitter m_CurrentTrail;
    protected ParticleEmitter m_CurrentGroundRoll;
    protected Material m_CurrentMaterial;
    protected ObstacleRaceBoulderManager m_Manager;
    protected BezierPath m_Pattern;
    protected Vector3 m_Destination;
    protected List<Vector3> m_PathPoints = [];
    protected int m_PathIndex;
    protected float m_Speed;
    protected int m_CurrentBounces;
    protected int m_MaxBounces = 3;
    protected bool m_Success;
    protected eBoulderPattern m_Type = eBoulderPattern.NONE;

    /// <summary>How it looks, for timelines: "enable" lets it shine.</summary>
    public string UpdateMaterialTimeline
    {
        set
        {
            if (!Alive(m_CurrentMaterial))
            {
                CopyMaterial();
            }
            SetShining(value == SHINES);
        }
    }

    /// <summary>Stops the particles, and removes them when the last has gone.</summary>
    internal static void LetEnd(ParticleEmitter particle)
    {
        if (particle.DestroysWhenDone)
        {
            return;
        }
        particle.DestroysWhenDone = true;
        foreach (var part in particle.GetComponentsInChildren<ParticleEmitter>())
        {
            part.IsLooping = false;
        }
    }

    public void SetBoulder(ObstacleRaceBoulderManager manager, BezierPath pattern, float speed, float multiplier, eBoulderPattern type)
    {
        (m_Manager, m_Speed, m_Type) = (manager, speed * multiplier, type);
        IfAlive(m_Anim)?.SetTrigger(speed switch { 1.5f => "Medium", 2 => "Fast", _ => "Slow" });
        if (type == eBoulderPattern.STRAIGHT)
        {
            SetupParticle(ROLL, m_GroundRoll, eParticleSetup.NONE);
        }
        SetupParticle(TRAIL, m_TrailStrong, eParticleSetup.STRONG);
        CopyMaterial();
        Follow(pattern);
    }

    /// <summary>Thrown: from here on it follows this one.</summary>
    public void SetNewPattern(BezierPath pattern)
    {
        m_Success = true;
        SFX.Play("ZARQ_LS_RockFlip");
        Follow(pattern);
        SetShining(false);
        if (Alive(m_WakesAs))
        {
            m_WakesAs.SetActive(true);
            m_Renderer.ComponentEnabled = false;
        }
        if (m_Type == eBoulderPattern.STRAIGHT)
        {
            m_Manager.SetParticleInBoulderAnchor(m_CurrentGroundRoll);
        }
        m_Manager.SetParticleInBoulderAnchor(m_CurrentTrail);
        SetupParticle(TRAIL, m_TrailSoft, eParticleSetup.SOFT);
    }

    public void UpdateFresnelMaterial(Color color, float power, float contrast)
    {
        if (Alive(m_CurrentMaterial))
        {
            m_CurrentMaterial.SetColor(FRESNEL_COLOR, color);
            m_CurrentMaterial.SetFloat(FRESNEL_POWER, power);
            m_CurrentMaterial.SetFloat(FRESNEL_CONTRAST, contrast);
        }
    }

    public void CleanBoulderMaterial()
    {
        if (Alive(m_CurrentMaterial))
        {
            Destroy(m_CurrentMaterial);
        }
        m_CurrentMaterial = null;
    }

    protected override void OnPhysicsStep()
    {
        if (m_NotInteractable || m_PathPoints.Count == 0 || PauseManager.Instance.IsPaused)
        {
            return;
        }
        var next = m_PathPoints[m_PathIndex];
        if ((Transform.LocalPosition - next).Length <= DISTANCE_THRESHOLD)
        {
            if ((next - m_Destination).LengthSquared < SAME_POINT_SQUARED)
            {
                m_Manager.DestroyBoulder(this);
                return;
            }
            OnPointReached(next);
            m_PathIndex++;
        }
        Transform.LocalPosition = Vector3.Slerp(Transform.LocalPosition, m_PathPoints[m_PathIndex], m_Speed * Clock.PhysicsStep);
    }

    protected override void OnTriggerEntered(Contact contact)
    {
        if (IsReach(contact))
        {
            IfAlive(m_Manager.GetGameplayManager())?.OnBoulderEnter(this);
            SetShining(true);
        }
    }

    protected override void OnTriggerLeft(Contact contact)
    {
        if (!IsReach(contact))
        {
            return;
        }
        IfAlive(m_Manager.GetGameplayManager())?.OnBoulderExit(this);
        if (m_Type == eBoulderPattern.BOUNCE && !m_Success)
        {
            SetupParticle(ROLL, m_GroundRoll, eParticleSetup.NONE);
        }
        SetShining(false);
    }

    private bool IsReach(Contact contact) => !m_NotInteractable && Alive(m_Manager) && contact.Other.SceneObject.Name == INTERACTION_ZONE;

    private void CopyMaterial()
    {
        m_CurrentMaterial = m_Renderer.SharedMaterials[0].Copy();
        m_Renderer.SharedMaterials = [m_CurrentMaterial];
    }

    private void SetShining(bool shines)
    {
        if (shines)
        {
            UpdateFresnelMaterial(Color.White, 2.6f, 0.9f);
        }
        else
        {
            UpdateFresnelMaterial(Color.Black, 3, 0.5f);
        }
    }

    private void Follow(BezierPath pattern)
    {
        m_Pattern = pattern;
        if (!pattern.IsPreCalculated)
        {
            pattern.PreCalculatePoints();
        }
        m_PathPoints = pattern.PathPoints;
        m_PathIndex = 1;
        m_Destination = m_PathPoints[^1];
    }

    private void OnPointReached(Vector3 point)
    {
        if (m_Type == eBoulderPattern.BOUNCE && point.Y <= GROUND && m_CurrentBounces < m_MaxBounces)
        {
            m_CurrentBounces++;
            SetupParticle(HIT, m_GroundHitSoft, eParticleSetup.SOFT);
            SFX.Play("ZARQ_LS_RockBounce_2");
        }
        else if (m_PathIndex == 1)
        {
            SetupParticle(HIT, m_GroundHitStrong, eParticleSetup.STRONG);
            SFX.Play(m_Type == eBoulderPattern.BOUNCE ? "ZARQ_LS_RockBounce_1" : "ZARQ_LS_RockRoll");
        }
    }

    private void SetupParticle(string key, ParticleEmitter particle, eParticleSetup setup)
    {
        if (!Alive(particle))
        {
            return;
        }
        var made = Instantiate(particle, key == HIT ? m_Pattern.Transform : m_ParticleAnchor);
        made.SceneObject.SetActive(true);
        switch (key)
        {
            case ROLL:
                made.Transform.SetLocalPose(Vector3.Zero, Quaternion.FromEuler(UPRIGHT));
                m_CurrentGroundRoll = made;
                break;
            case TRAIL:
                made.Transform.SetLocalPose(new Vector3(0, 0.5f), Quaternion.FromEuler(new Vector3(setup == eParticleSetup.SOFT ? 180 : -180, 0)));
                m_CurrentTrail = made;
                break;
            default:
                made.Transform.SetLocalPose(m_PathPoints[m_PathIndex], Quaternion.FromEuler(UPRIGHT));
                // Particles that were made here must also be removed here.
                LetEnd(made);
                break;
        }
        made.Play();
    }
}
