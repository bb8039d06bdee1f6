using System.Collections.Generic;
using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>The tap button, connected to what the taps do.</summary>
public class MultiTapUIBehaviour : WorldObjectBehavior, IValidator
{
    [Authored]
    protected string _uiHandlerType = "TAP";

    /// <summary>Must be an <see cref="TapActivityBehaviour.ITapActivity"/>.</summary>
    [Authored]
    protected WorldObjectBehavior _tapActivityInterfaceBehaviour;

    [Authored]
    protected string m_TapSFX;

    [Authored]
    protected string m_FirstHintVO = "COMPLEX_ABILITY_TAP_PUMP_INTRO";

    [Authored]
    protected string m_SecondHintVO = "COMPLEX_ABILITY_TAP_PUMP_HINT";

    protected LoadableUIHandler m_TapUILoader;
    protected TapUIHandler m_TapUIHandler;

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => [];

    protected virtual void OnTapUIButtonFired(UIHandler handler)
    {
    }

    protected virtual void OnStart()
    {
    }

    protected void OnTapUILoaded(UIHandler handler)
    {
    }

    protected void CleanUpUIHandlers()
    {
    }
}
