using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ePanelStatus = ZARQ.UI.EliteUIPanel.ePanelStatus;

namespace ZARQ.Hints;

/// <summary>Lets something grow in and breathe, so that it is seen.</summary>
public class HintScale : SceneComponent
{
    [Authored, Needed]
    private Transform m_ScaleTransform;

    [Authored]
    private Vector3 m_MaxScale = Vector3.One;

    [Authored]
    private Vector3 m_MinScale = Vector3.One;

    /// <summary>Seconds from one size to the next.</summary>
    [Authored]
    private float m_ScaleDuration = 1;

    private ePanelStatus m_CurrentStatus;
    private Tween m_ScaleSequence;
    private Action<ePanelStatus> m_OnStatusChangedAction;

    public event Action<ePanelStatus> OnStatusChangedAction { add => Handlers.AddOnce(ref m_OnStatusChangedAction, value); remove => m_OnStatusChangedAction -= value; }

    public Vector3 MaxScale { get => m_MaxScale; set => m_MaxScale = value; }

    public Vector3 MinScale { get => m_MinScale; set => m_MinScale = value; }

    public float ScaleDuration { get => m_ScaleDuration; set => m_ScaleDuration = value; }

    public ePanelStatus CurrentStatus => m_CurrentStatus;

    public void Initialize()
    {
        m_ScaleTransform.LocalScale = Vector3.Zero;
        m_CurrentStatus = ePanelStatus.HIDDEN;
    }

    public void Show()
    {
        if (m_CurrentStatus is ePanelStatus.SHOWN or ePanelStatus.SHOWING)
        {
            return;
        }
        m_ScaleTransform.SceneObject.SetActive(true);
        SetStatus(ePanelStatus.SHOWING);
        Scale(m_MaxScale, Ease.OutQuint).OnCompleted(() =>
        {
            Breathe();
            SetStatus(ePanelStatus.SHOWN);
        });
    }

    public void Hide(bool snap)
    {
        if (m_CurrentStatus == ePanelStatus.HIDDEN || (m_CurrentStatus == ePanelStatus.HIDING && !snap))
        {
            return;
        }
        SetStatus(ePanelStatus.HIDING);
        if (snap)
        {
            m_ScaleSequence?.Kill();
            m_ScaleTransform.LocalScale = Vector3.Zero;
            OnHidden();
        }
        else
        {
            Scale(Vector3.Zero, Ease.InQuint).OnCompleted(OnHidden);
        }
    }

    public virtual void Dispose()
    {
        m_ScaleSequence?.Kill();
        m_OnStatusChangedAction = null;
    }

    protected override void OnDestroyed() => Dispose();

    private void Breathe()
        => m_ScaleSequence = Tweens.Sequence().Append(m_ScaleTransform.TweenScale(m_MinScale, m_ScaleDuration)).Append(m_ScaleTransform.TweenScale(m_MaxScale, m_ScaleDuration)).WithLoops(Tween.Endless);

    private Tween Scale(Vector3 size, Ease ease)
    {
        m_ScaleSequence?.Kill();
        return m_ScaleSequence = m_ScaleTransform.TweenScale(size, m_ScaleDuration).WithEase(ease);
    }

    private void OnHidden()
    {
        m_ScaleTransform.SceneObject.SetActive(false);
        SetStatus(ePanelStatus.HIDDEN);
    }

    private void SetStatus(ePanelStatus status)
    {
        m_CurrentStatus = status;
        Guard.Raise(m_OnStatusChangedAction, status);
    }
}
