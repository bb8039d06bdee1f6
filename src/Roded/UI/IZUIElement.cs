namespace Roded.UI;

/// <summary>Marks the widgets of the screen kit.</summary>
public interface IZUIElement;
