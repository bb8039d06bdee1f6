using System;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>A control of the display that is loaded only while an activity needs it, by its <see cref="eUIHandlerType"/>.</summary>
internal sealed class LentControl<T>(eUIHandlerType type) where T : UIHandler
{
    private T m_Control;

    /// <summary>What stands for it while it isn't loaded; null before it is asked for.</summary>
    [AliveOrNull]
    public LoadableUIHandler Stand { get => IfAlive(field); private set; }

    /// <summary>Null until it has come.</summary>
    [AliveOrNull]
    public T Control => IfAlive(m_Control);

    public void Load(Action<UIHandler> loaded = null)
    {
        Stand = Locator.Get<UIService>()?.GetUIHandler(type) as LoadableUIHandler;
        Stand?.LoadPrefab(control =>
        {
            m_Control = control as T;
            loaded?.Invoke(control);
        });
    }

    public void Release()
    {
        m_Control = null;
        Stand?.ReleasePrefab();
        Stand = null;
    }
}
