using Roded.Types;

namespace Roded.Gameplay.Tracks.Navigation;

/// <summary>Kinds of places along a track.</summary>
public sealed class PointOfInterestType : TypeSafeEnum
{
    public static readonly PointOfInterestType Default = new();

    /// <summary>Null for a text that names none of them.</summary>
    public static implicit operator PointOfInterestType(string value) => TryGetCastedValue<PointOfInterestType>(value, out var type) ? type : null;
}
