using System.Collections.Generic;
using Engine.Objects;
using Roded.Debugging;
using Roded.Flow;
using ZARQ.Flow;

namespace ZARQ.Utilities;

/// <summary>Answers the back key in a game: of several actions the first one that fits is taken.</summary>
public class AndroidBackButtonService
{
    public const string UNHANDLED_ACTION_WARNING = "No valid back button actions. Defaulting to ExitToHomeScreen";

    protected readonly List<AndroidBackButtonAction> m_Actions = [];

    /// <summary>Call this once, or again after <see cref="ClearActions"/>.</summary>
    public virtual void Initialize(Dictionary<string, object> parameters)
    {
        FlowManager.Instance?.BackButtonReleased += OnBackButtonFired;
        PopulateActions();
        m_Actions.ForEach(action => action.Initialize(parameters));
    }

    public virtual void Dispose()
    {
        FlowManager.Existing?.BackButtonReleased -= OnBackButtonFired;
        m_Actions.ForEach(static action => action.Dispose());
    }

    public void ClearActions()
    {
        m_Actions.ForEach(static action => action.Dispose());
        m_Actions.Clear();
    }

    /// <summary>Adds them in the order in which they are asked.</summary>
    protected virtual void PopulateActions()
    {
    }

    protected virtual void OnBackButtonFired()
    {
        if (m_Actions.Find(static action => action.CanTriggerAction()) is { } fits)
        {
            Guard.Run(fits, static action => action.TriggerAction());
        }
        else
        {
            Devorni.LogWarning(UNHANDLED_ACTION_WARNING);
            ZARQFlowManager.ExitToHomeScreen();
        }
    }
}
