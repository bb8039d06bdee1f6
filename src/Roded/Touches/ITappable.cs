namespace Roded.Touches;

/// <summary>Something that answers as soon as it is touched.</summary>
public interface ITappable
{
    bool OnTapped(TouchEvent touch);
}
