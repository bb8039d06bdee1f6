namespace Engine.Numbers;

/// <summary>For values with insides of their own that a copy must not share.</summary>
public interface IValueCopy
{
    object Copy();
}
