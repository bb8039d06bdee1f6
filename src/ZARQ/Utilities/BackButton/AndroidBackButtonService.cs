using System.Collections.Generic;

namespace ZARQ.Utilities;

/// <summary>Answers the back key in a game: of several actions the first one that fits is taken.</summary>
public class AndroidBackButtonService
{
    public const string UNHANDLED_ACTION_WARNING = "No valid back button actions. Defaulting to ExitToHomeScreen";

    protected List<AndroidBackButtonAction> m_Actions = [];

    public virtual void Initialize(Dictionary<string, object> parameters)
    {
    }

    public virtual void Dispose()
    {
    }

    public void ClearActions()
    {
    }

    protected virtual void PopulateActions()
    {
    }

    protected virtual void InitializeActions(Dictionary<string, object> parameters)
    {
    }

    protected virtual void OnBackButtonFired()
    {
    }
}
