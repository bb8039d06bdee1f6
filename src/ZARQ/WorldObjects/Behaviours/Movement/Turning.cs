using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.WorldObjects;

internal static class Turning
{
    /// <summary>Turns it a part of the way to where it looks at a place, upright as it is.</summary>
    public static void TurnTo(this Transform turned, Vector3 place, float share)
    {
        if (place != turned.Position)
        {
            turned.Rotation = Quaternion.Slerp(turned.Rotation, Quaternion.Look(place - turned.Position), share);
        }
    }
}
