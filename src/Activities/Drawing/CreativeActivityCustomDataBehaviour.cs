using System.Collections.Generic;
using System.Globalization;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Notes for telemetry what the player has made, and of how many parts.</summary>
public class CreativeActivityCustomDataBehaviour : WorldObjectBehavior
{
    [Authored]
    private List<StampController> m_StampControllers = [];

    [Authored]
    private List<DrawController> m_DrawControllers = [];

    [Authored]
    private List<BaseDressupController> m_DressupControllers = [];

    [Authored]
    private bool m_TriggerBehaviorOnActivate = true;

    private readonly List<string> m_Placements = [];
    private int m_StepsCompleted;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_TriggerBehaviorOnActivate)
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        foreach (var surface in m_StampControllers)
        {
            AddNames(surface.StampWorldObjects);
            m_StepsCompleted += surface.Count > 0 ? 1 : 0;
        }
        foreach (var surface in m_DrawControllers)
        {
            AddNames(surface.WorldObjectsDrawn);
            m_StepsCompleted += surface.IsEmpty ? 0 : 1;
        }
        foreach (var figure in m_DressupControllers)
        {
            foreach (var part in BaseDressupController.BodyParts)
            {
                if (figure.GetDressupPartVisual(part) is not BaseDressupController.DecorVisualType.None and var worn)
                {
                    Add(worn.ToString());
                }
            }
            m_StepsCompleted += figure.IsDecorationComplete ? 1 : 0;
        }
        if (CurrentWorldObject?.WorldObjectData is { } data)
        {
            data.SetCustomData("list_final_placements", m_Placements.Count == 0 ? "none" : string.Join(',', m_Placements));
            data.SetCustomData("nb_steps_completed", m_StepsCompleted.ToString(CultureInfo.InvariantCulture));
        }
        m_StepsCompleted = 0;
        m_Placements.Clear();
    }

    // Adds the names in their order, each only once.
    private void AddNames(IEnumerable<WorldObject> things)
    {
        foreach (var thing in things)
        {
            if (IfAlive(thing)?.WorldObjectData is { } data)
            {
                Add(data.TelemetryName);
            }
        }
    }

    private void Add(string name)
    {
        if (!m_Placements.Contains(name))
        {
            m_Placements.Add(name);
        }
    }
}
