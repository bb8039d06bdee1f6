using Engine.Objects;

namespace ZARQ.UI;

/// <summary>Holds the colours one paints with.</summary>
public class InkTrayUIHandler : UIHandler
{
    [Authored]
    protected InkTray _inkTray;

    public InkTray InkTray => _inkTray;
}
