using Engine.Objects;

namespace ZARQ.UI;

/// <summary>The colours one paints with. There are none yet.</summary>
public class InkTray : SceneComponent
{
    public void Initialize()
    {
    }

    public void Dispose()
    {
    }
}
