using System;
using System.Linq;
using Engine;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Minigames.DUVK;

/// <summary>
/// Adds stretches of river before the boat and removes them behind it. The anchor of the boat follows the height and the
/// bends of the river; other code moves it forward.
/// </summary>
public sealed class RiverManager : SceneComponent, IDisposable
{
    // The boat looks ahead by this share of a stretch.
    private const float LookAhead = 0.2f;

    [Authored, Needed]
    private DUVKDifficultyData m_DifficultyData;

    /// <summary>The first stretch, inactive in the scene.</summary>
    [Authored, Needed]
    private RiverTemplate m_InitialTemplate;

    /// <summary>The parent of all stretches.</summary>
    [Authored, Needed]
    private Transform m_WorldMovementAnchor;

    [Authored, Needed]
    private Transform m_CharacterBezierAnchor;

    // Seconds.
    [Authored]
    private float m_LookAtSmoothTime = 0.15f;

    [Authored]
    private float m_MoveSmoothTime = 0.15f;

    /// <summary>Two points that move with the boat: the river reaches from one to the other.</summary>
    [Authored, Needed]
    private Transform m_CameraBackLimit;

    [Authored, Needed]
    private Transform m_CameraFrontLimit;

    /// <summary>Scenery that always stays equally far away: hills, clouds.</summary>
    [Authored]
    private Transform m_EnvironmentContainer;

    private EndlessRow<RiverTemplate> m_LoadedTemplates;
    private RiverTemplate m_CurrentTemplate;
    private bool m_IsRunning;
    private SceneObject m_CurrentTemplateToDuplicate;
    private int m_TemplateDuplicatesLeft;
    private Vector3 m_RotationVelocity;
    private Vector3 m_PositionVelocity;

    [AliveOrNull]
    public RiverTemplate CurrentTemplate => m_CurrentTemplate;

    /// <summary>The first stretch; as much of it as one can see comes in the next frames.</summary>
    public void Initialize()
    {
        m_InitialTemplate.SceneObject.SetActive(true);
        m_InitialTemplate.Transform.SetParent(m_WorldMovementAnchor);
        m_InitialTemplate.Initialize(m_DifficultyData, null);
        m_LoadedTemplates = new EndlessRow<RiverTemplate>(m_CameraBackLimit, m_CameraFrontLimit, GenerateNewTemplate);
        m_LoadedTemplates.Begin(m_InitialTemplate);
        m_CurrentTemplate = m_LoadedTemplates.Pieces.First(template => m_CharacterBezierAnchor.Position.Z <= template.EndAnchor.Position.Z);
    }

    public void StartGameplay() => m_IsRunning = true;

    public void UpdateManager()
    {
        m_LoadedTemplates.Update(m_CurrentTemplate);
        if (!m_IsRunning)
        {
            return;
        }
        UpdateCharacterOnBezier();
        foreach (var template in m_LoadedTemplates.Pieces)
        {
            template.UpdateTemplate();
        }
    }

    /// <param name="ahead">In metres before the boat.</param>
    /// <param name="lane">From -1 on the left to 1 on the right.</param>
    public void DropTreat(int lane, float ahead)
    {
        var place = m_CharacterBezierAnchor.Position.Z + ahead;
        if (m_LoadedTemplates.Pieces.FirstOrDefault(piece => piece.EndAnchor.Position.Z > place) is { } stretch)
        {
            stretch.DropTreat(lane, place - stretch.Transform.Position.Z);
        }
    }

    /// <summary>Stops the river and hides it.</summary>
    public void StopGameplay()
    {
        m_IsRunning = false;
        m_WorldMovementAnchor.SceneObject.SetActive(false);
    }

    public void Dispose()
    {
        m_LoadedTemplates?.Clear();
        (m_CurrentTemplate, m_CurrentTemplateToDuplicate) = (null, null);
    }

    private RiverTemplate GenerateNewTemplate(RiverTemplate latest)
    {
        if (m_TemplateDuplicatesLeft < 1)
        {
            m_CurrentTemplateToDuplicate = latest.GetNextTemplate();
            m_TemplateDuplicatesLeft = m_CurrentTemplateToDuplicate.GetComponent<RiverTemplate>().GetSpawnCount();
        }
        m_TemplateDuplicatesLeft--;
        var copy = Instantiate(m_CurrentTemplateToDuplicate, m_WorldMovementAnchor);
        copy.SetActive(true);
        copy.Transform.Position = latest.EndAnchor.Position;
        var template = copy.GetComponent<RiverTemplate>();
        template.Initialize(m_DifficultyData, latest);
        return template;
    }

    private void UpdateCharacterOnBezier()
    {
        var anchor = m_CharacterBezierAnchor;
        var ratio = m_CurrentTemplate.BezierPath.GetNearestPoint(anchor.Position);
        if (ratio >= 1 && m_LoadedTemplates.After(m_CurrentTemplate) is { } next)
        {
            m_CurrentTemplate = next;
            ratio = next.BezierPath.GetNearestPoint(anchor.Position);
        }
        var point = m_CurrentTemplate.BezierPath.GetPointOnPath(ratio);
        var ahead = ratio + LookAhead > 1 && m_LoadedTemplates.After(m_CurrentTemplate) is { } coming
            ? coming.BezierPath.GetPointOnPath(ratio + LookAhead - 1)
            : m_CurrentTemplate.BezierPath.GetPointOnPath(MathF.Min(ratio + LookAhead, 1));
        anchor.Position = Vector3.SmoothDamp(anchor.Position, anchor.Position with { Y = point.Y }, ref m_PositionVelocity, m_MoveSmoothTime, float.PositiveInfinity, Clock.Delta);
        var direction = (ahead - point).Normalized;
        if (direction != Vector3.Zero)
        {
            anchor.Forward = Vector3.SmoothDamp(anchor.Forward, direction, ref m_RotationVelocity, m_LookAtSmoothTime, float.PositiveInfinity, Clock.Delta);
        }
        IfAlive(m_EnvironmentContainer)?.Position = anchor.Position;
    }
}
