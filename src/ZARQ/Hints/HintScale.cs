using System;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.UI;

namespace ZARQ.Hints;

/// <summary>Lets something grow in and breathe, so that it is seen.</summary>
public class HintScale : SceneComponent
{
    public event Action<EliteUIPanel.ePanelStatus> OnStatusChangedAction
    {
        add { }
        remove { }
    }

    [Authored]
    protected Transform m_ScaleTransform;

    [Authored]
    protected Vector3 m_MaxScale = Vector3.One;

    [Authored]
    protected Vector3 m_MinScale = Vector3.One;

    [Authored]
    protected float m_ScaleDuration = 1;

    public Vector3 MaxScale { get; set; }

    public Vector3 MinScale { get; set; }

    public float ScaleDuration { get; set; }

    public EliteUIPanel.ePanelStatus CurrentStatus => EliteUIPanel.ePanelStatus.NONE;

    public void Initialize()
    {
    }

    public void Show()
    {
    }

    public void Hide(bool snap)
    {
    }

    public virtual void Dispose()
    {
    }
}
