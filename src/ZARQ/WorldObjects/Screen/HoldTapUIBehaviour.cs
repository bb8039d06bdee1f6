using System.Collections.Generic;
using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>A button to hold, which counts as a tap in each frame.</summary>
public class HoldTapUIBehaviour : WorldObjectBehavior, IValidator
{
    [Authored]
    protected string _uiHandlerType = "STEER_TAP_UI";

    /// <summary>Must be an <see cref="TapActivityBehaviour.ITapActivity"/>.</summary>
    [Authored]
    protected WorldObjectBehavior _tapActivityInterfaceBehaviour;

    [Authored]
    protected string _optionalHintVO = "";

    protected LoadableUIHandler m_TapUILoader;
    protected TapHoldUIHandler m_TapUIHandler;

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => [];

    public virtual void UpdateRatio(float ratio)
    {
    }

    protected virtual void OnTapUILoaded(UIHandler handler)
    {
    }

    protected virtual void TriggerActivityInterface()
    {
    }

    protected virtual void OnStart()
    {
    }

    protected void CleanUpUIHandlers()
    {
    }
}
