using Engine.Objects;
using Engine.Screen;

namespace ZARQ.UI;

/// <summary>A lever to hold, with what it has reached so far.</summary>
public class SteerTapUIHandler : TapHoldUIHandler
{
    [Authored]
    protected Image _ratioImageUI;

    [Authored]
    protected Image _leverUpImageUI;

    [Authored]
    protected Image _leverDownImageUI;

    public void SetRatio(float ratio)
    {
    }
}
