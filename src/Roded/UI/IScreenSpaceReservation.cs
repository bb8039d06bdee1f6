using Engine.Numbers;

namespace Roded.UI;

/// <summary>A part of the screen that somebody wants for himself.</summary>
public interface IScreenSpaceReservation
{
    Rect Area { get; }

    string ID { get; }
}
