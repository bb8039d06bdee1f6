using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using ZARQ.Services;

namespace ZARQ.UI;

/// <summary>A lever to hold, with a display of the progress.</summary>
public class SteerTapUIHandler : TapHoldUIHandler
{
    [Authored, Needed]
    private Image _ratioImageUI;

    /// <summary>The lever as it stands while somebody holds it.</summary>
    [Authored, Needed]
    private Image _leverUpImageUI;

    [Authored, Needed]
    private Image _leverDownImageUI;

    public void SetRatio(float ratio)
    {
        _ratioImageUI.FillAmount = Maths.Clamp01(ratio);
        UpdateSteerLever(ButtonDown);
    }

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        UpdateSteerLever(false);
        _ratioImageUI.FillAmount = 0;
    }

    protected override void OnButtonDown()
    {
        base.OnButtonDown();
        UpdateSteerLever(true);
    }

    private void UpdateSteerLever(bool isActive) => (_leverUpImageUI.ComponentEnabled, _leverDownImageUI.ComponentEnabled) = (isActive, !isActive);
}
