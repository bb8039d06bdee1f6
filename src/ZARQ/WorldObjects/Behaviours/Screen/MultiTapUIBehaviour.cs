using Engine.Objects;
using Roded.Debugging;
using Roded.Types;
using ZARQ.Audio;
using ZARQ.EditorTools;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Shows the button for tapping, and passes the taps on.</summary>
public class MultiTapUIBehaviour : WorldObjectBehavior, ISpeaker
{
    [Authored, TypeSafeEnum(typeof(eUIHandlerType))]
    private string _uiHandlerType = eUIHandlerType.TAP;

    /// <summary>Must be an <see cref="TapActivityBehaviour.ITapActivity"/>.</summary>
    [Authored]
    private WorldObjectBehavior _tapActivityInterfaceBehaviour;

    [Authored]
    private string m_TapSFX = "";

    [Authored]
    private string m_FirstHintVO = eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_INTRO;

    [Authored]
    private string m_SecondHintVO = eVoiceOverData.COMPLEX_ABILITY_TAP_PUMP_HINT;

    private LentControl<TapUIHandler> m_TapUIHandler;

    [AliveOrNull]
    private TapActivityBehaviour.ITapActivity Partner => IfAlive(_tapActivityInterfaceBehaviour) as TapActivityBehaviour.ITapActivity;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_TapUIHandler ??= new(_uiHandlerType);
        m_TapUIHandler.Load(OnTapUILoaded);
        AtEnd(CleanUpUIHandlers);
    }

    protected virtual void OnTapUIButtonFired(UIHandler handler)
    {
        Partner?.OnTap(0);
        SFX.Play(m_TapSFX);
    }

    protected virtual void OnStart() => Partner?.OnStart();

    protected void OnTapUILoaded(UIHandler handler)
    {
        if (!IsOn)
        {
            return;
        }
        if (handler is not TapUIHandler control)
        {
            Devorni.LogError("Loaded a non TapUIHandler - check the selected uiHandlerType");
            return;
        }
        control.UIButtonFired += OnTapUIButtonFired;
        control.Show(false);
        control.OverrideHintVOs(m_FirstHintVO, m_SecondHintVO);
        OnStart();
    }

    // The button stays loaded, as other objects use it too. This object doesn't react to their taps.
    protected void CleanUpUIHandlers() => m_TapUIHandler.Control?.UIButtonFired -= OnTapUIButtonFired;
}
