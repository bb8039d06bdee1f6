using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Shows on the lever of the screen how far something has come.</summary>
public class SteerRatioUpdateBehaviour : HoldTapUIBehaviour
{
    [Authored]
    protected AbstractRatioInterface _ratioInterface;
}
