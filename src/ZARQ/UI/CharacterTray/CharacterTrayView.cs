using System.Collections.Generic;
using Engine.Objects;
using Roded.Flow;
using ZARQ.Flow;

namespace ZARQ.UI;

/// <summary>The screen on which one chooses a pup. It has no cards yet.</summary>
public class CharacterTrayView : View
{
    [Authored]
    private CTTray m_Tray;

    public CTTray Tray => m_Tray;

    /// <summary>The game has just begun, so there is no pup to go back to.</summary>
    public bool IsFirstLaunch { get; private set; }

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        IsFirstLaunch = new CharacterTrayParameters(parameters).IsAppLaunch;
    }
}
