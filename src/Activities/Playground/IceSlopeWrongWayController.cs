using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets the scene switch off the line which says that the slope only leads down.</summary>
public sealed class IceSlopeWrongWayController : WorldObjectBaseController
{
    [Authored("disabledStateID")]
    private string _disabledStateID = "DISABLED";

    public void DisableWrongWayVO() => IfAlive(WorldObject)?.Context?.SetState(_disabledStateID);
}
