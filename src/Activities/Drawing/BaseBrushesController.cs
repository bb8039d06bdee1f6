using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>The brushes of one surface, each a world object: the chosen one is in one of its states, all others in another.</summary>
public abstract class BaseBrushesController<TBrush> : WorldObjectBaseController where TBrush : BaseBrushBehaviour
{
    protected readonly List<TBrush> m_Brushes = [];
    protected TBrush m_CurrentBrush;

    protected abstract (string Selected, string Unselected) States { get; }

    public void SetBrush(TBrush brush)
    {
        m_CurrentBrush = brush;
        PassOn(brush);
        foreach (var one in m_Brushes.ToArray())
        {
            var state = one == brush ? States.Selected : States.Unselected;
            if (one.Context is { } context && context.CurrentWorldObjectState?.StateId != state)
            {
                context.SetState(state);
            }
        }
    }

    /// <summary>The one from before, else the one that is meant for it, else the first.</summary>
    public void TryAutoSelect()
    {
        var chosen = IfAlive(m_CurrentBrush) ?? IfAlive(m_Brushes.Find(static brush => brush.IsDefaultBrush)) ?? (m_Brushes.Count > 0 ? m_Brushes[0] : null);
        if (Alive(chosen))
        {
            SetBrush(chosen);
        }
    }

    /// <summary>No brush is chosen.</summary>
    public void ResetController() => SetBrush(null);

    protected abstract void PassOn(TBrush brush);

    protected void Register(TBrush brush)
    {
        if (!m_Brushes.Contains(brush))
        {
            m_Brushes.Add(brush);
        }
    }
}

/// <summary>A brush that can be chosen.</summary>
public abstract class BaseBrushBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_IsDefaultBrush;

    public bool IsDefaultBrush => m_IsDefaultBrush;
}
