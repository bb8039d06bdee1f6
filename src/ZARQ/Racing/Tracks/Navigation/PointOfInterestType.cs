using Roded.Types;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>Kinds of places along a track.</summary>
public sealed class PointOfInterestType : TypeSafeEnum
{
    public static readonly PointOfInterestType Default = new();
}
