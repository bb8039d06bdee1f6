using ZARQ.WorldObjects;

namespace ZARQ;

/// <summary>Holds a blurred picture of the town behind something that is to be looked at.</summary>
public class BlurScreenshotBehavior : WorldObjectBehavior
{
    public void GetAllRenderObjects()
    {
    }
}
