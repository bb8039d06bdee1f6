using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

[Serializable]
public class CustomKeyValueData
{
    public string Key = "";
    public string Value = "";
}

[Serializable]
public class UICommandData
{
    public eUICommand Command;
    public string Value = "";
}

/// <summary>Shows or hides a piece of the display, tells it what to do, and hears of its button.</summary>
public class UIBehaviour : WorldObjectBehavior
{
    /// <summary>All that is usually there, instead of one piece.</summary>
    [Authored]
    protected bool m_DefaultUI = true;

    [Authored]
    protected string m_UIHandlerType = "CANCEL";

    [Authored]
    protected bool m_DoLoadOnLoadableUI;

    [Authored]
    protected WorldObjectBehavior m_BehaviourToTriggerOnUILoaded;

    [Authored]
    protected bool m_Snap;

    [Authored]
    protected List<CustomKeyValueData> m_CustomOptionalParameters = [];

    [Authored]
    protected bool m_HideUIOnActivate;

    [Authored]
    protected bool m_HideUIOnDeactivate;

    [Authored]
    protected bool m_ShowUIOnActivate;

    [Authored]
    protected bool m_ShowUIOnDeactivate;

    [Authored]
    protected bool m_AttachUICallbackOnActivate = true;

    [Authored]
    protected bool _dontTriggerIfProgressionPayoff;

    [Authored]
    protected bool m_ShowUIOnTrigger;

    [Authored]
    protected bool m_HideUIOnTrigger;

    [Authored]
    protected bool m_AttachUICallbackOnTrigger;

    [Authored]
    protected WorldObjectBehavior m_ButtonFiredTriggerBehaviour;

    [Authored]
    protected bool m_SendUICommandsOnTrigger;

    [Authored]
    protected bool m_SendOnButtonFire;

    [Authored]
    protected bool m_SendUICommandsOnActivate;

    [Authored]
    protected bool _updateCommandsFromWOData;

    [Authored]
    protected List<UICommandData> m_UICommands = [];

    [Authored]
    protected bool m_SetOtherUIBehaviourCommands;

    [Authored]
    protected List<UIBehaviour> m_UIBehavioursWithCommands = [];

    public virtual void ShowUI()
    {
    }

    public void ChangeUICommand(eUICommand command, string value, bool updateUI)
    {
    }

    public void ProcessUICommand(eUICommand command)
    {
    }
}
