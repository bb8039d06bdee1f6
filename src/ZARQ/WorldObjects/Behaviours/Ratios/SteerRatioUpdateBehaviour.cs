using Engine.Objects;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Shows on the lever of the screen how far a thing has moved.</summary>
public class SteerRatioUpdateBehaviour : HoldTapUIBehaviour
{
    [Authored]
    protected AbstractRatioInterface _ratioInterface;

    private SteerTapUIHandler _steerTapUIHandler;

    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (Alive(_steerTapUIHandler) && Alive(_ratioInterface))
        {
            _steerTapUIHandler.SetRatio(_ratioInterface.GetRatio());
        }
    }

    protected override void OnTapUILoaded(UIHandler handler)
    {
        base.OnTapUILoaded(handler);
        _steerTapUIHandler = handler as SteerTapUIHandler;
    }
}
