using System.Collections.Generic;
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

    protected LoadableUIHandler m_TapUILoader;
    protected TapHoldUIHandler m_TapUIHandler;

    [AliveOrNull]
    private TapActivityBehaviour.ITapActivity Partner => IfAlive(_tapActivityInterfaceBehaviour) as TapActivityBehaviour.ITapActivity;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_TapUILoader = Locator.Get<UIService>()?.GetUIHandler(_uiHandlerType) as LoadableUIHandler;
        if (!Alive(m_TapUILoader))
        {
            return;
        }
        if (!string.IsNullOrEmpty(_optionalHintVO))
        {
            m_TapUILoader.OptionalParameters = new() { [TapHoldUIHandler.LOCALIZED_VO_PARAMETER] = _optionalHintVO };
        }
        m_TapUILoader.LoadPrefab(OnTapUILoaded);
    }

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (Alive(m_TapUIHandler) && m_TapUIHandler.ButtonDown)
        {
            TriggerActivityInterface();
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        CleanUpUIHandlers();
    }

    public virtual List<VOData> GetVODataList() => PrefabVOData.ListOf(_optionalHintVO);

    public virtual void UpdateRatio(float ratio) => Partner?.UpdateRatio(ratio);

    protected virtual void OnTapUILoaded(UIHandler handler)
    {
        if (handler is not TapHoldUIHandler control)
        {
            Devorni.LogError("Loaded a non TapUIHandler - check the selected uiHandlerType");
            return;
        }
        m_TapUIHandler = control;
        control.Show(false);
        OnStart();
    }

    protected virtual void TriggerActivityInterface() => Partner?.OnTap(0);

    protected virtual void OnStart() => Partner?.OnStart();

    protected void CleanUpUIHandlers()
    {
        m_TapUIHandler = null;
        IfAlive(m_TapUILoader)?.ReleasePrefab();
        m_TapUILoader = null;
    }
}
