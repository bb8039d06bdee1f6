using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.UI;

namespace ZARQ.Services;

/// <summary>All pieces of the display that lies over a game, and which of them are usually there.</summary>
public class UIService : SerializedService
{
    /// <summary>After every <see cref="ShowDefaults"/>.</summary>
    public event Action OnShowDefaults
    {
        add { }
        remove { }
    }

    [Authored]
    protected List<UIHandler> m_UIHandlers = [];

    [Authored]
    protected List<UIHandler> m_DefaultUIHandlers = [];

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.UI;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.UI;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.UI;

    /// <summary>All that is usually there is there.</summary>
    public bool IsDefaultUIShowing => false;

    public void StartGame()
    {
    }

    /// <summary>The first of a kind, or null.</summary>
    [AliveOrNull]
    public UIHandler GetUIHandler(string handlerType) => null;

    /// <summary>The first of exactly this class, or null.</summary>
    [AliveOrNull]
    public T GetUIHandler<T>() where T : UIHandler => null;

    public void HideAll(bool snap)
    {
    }

    /// <summary>Shows what is usually there and hides the rest.</summary>
    public void ShowDefaults(bool snap)
    {
    }

    public void AddUIHandlerToDefaultList(UIHandler handler)
    {
    }

    public void RemoveUIHandlerFromDefaultList(UIHandler handler)
    {
    }

    public void ResetRuntimeDefaultHandlers()
    {
    }

    public bool IsUIShowing(string handlerType) => false;

    public static void TryShowVNButtonInSandbox()
    {
    }

    public static void HideVNButton()
    {
    }
}
