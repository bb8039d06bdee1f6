using System;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A surprise in a chest.</summary>
public class TreasureChestSurpriseController : SceneComponent, IDisposable
{
    [Authored]
    protected string m_Sfx = "ZARQ_TH_BlubboChestOpen";

    protected Action m_OnShowCompleted;

    public string SFX => m_Sfx;

    public virtual void Initialize()
    {
    }

    public virtual void Dispose() => m_OnShowCompleted = null;

    public virtual void UpdateController(float deltaTime)
    {
    }

    /// <param name="onShowCompleted">Called once at the end.</param>
    public virtual void Show(Action onShowCompleted) => m_OnShowCompleted = onShowCompleted;

    protected override void OnDestroyed() => Dispose();

    protected virtual void OnSurpriseDone()
    {
        var onCompleted = m_OnShowCompleted;
        m_OnShowCompleted = null;
        onCompleted?.Invoke();
    }
}
