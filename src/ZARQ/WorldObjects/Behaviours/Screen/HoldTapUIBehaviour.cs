using Engine.Objects;
using Roded.Debugging;
using Roded.Types;
using ZARQ.EditorTools;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>A button to hold, which counts as a tap in each frame.</summary>
public class HoldTapUIBehaviour : WorldObjectBehavior, ISpeaker
{
    [Authored, TypeSafeEnum(typeof(eUIHandlerType))]
    private string _uiHandlerType = eUIHandlerType.STEER_TAP_UI;

    /// <summary>Must be an <see cref="TapActivityBehaviour.ITapActivity"/>.</summary>
    [Authored]
    private WorldObjectBehavior _tapActivityInterfaceBehaviour;

    [Authored]
    private string _optionalHintVO = "";

    private LentControl<TapHoldUIHandler> m_TapUIHandler;

    [AliveOrNull]
    private TapActivityBehaviour.ITapActivity Partner => IfAlive(_tapActivityInterfaceBehaviour) as TapActivityBehaviour.ITapActivity;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (!string.IsNullOrEmpty(_optionalHintVO))
        {
            Locator.Get<UIService>()?.GetUIHandler(_uiHandlerType)?.OptionalParameters = new() { [TapHoldUIHandler.LOCALIZED_VO_PARAMETER] = _optionalHintVO };
        }
        m_TapUIHandler ??= new(_uiHandlerType);
        m_TapUIHandler.Load(OnTapUILoaded);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (m_TapUIHandler.Control is { ButtonDown: true })
        {
            TriggerActivityInterface();
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        CleanUpUIHandlers();
    }

    public virtual void UpdateRatio(float ratio) => Partner?.UpdateRatio(ratio);

    protected virtual void OnTapUILoaded(UIHandler handler)
    {
        if (!IsOn)
        {
            return;
        }
        if (handler is not TapHoldUIHandler control)
        {
            Devorni.LogError("Loaded a non TapUIHandler - check the selected uiHandlerType");
            return;
        }
        control.Show(false);
        OnStart();
    }

    protected virtual void TriggerActivityInterface() => Partner?.OnTap(0);

    protected virtual void OnStart() => Partner?.OnStart();

    protected void CleanUpUIHandlers() => m_TapUIHandler?.Release();
}
