using Engine.Screen.Controls;

namespace Roded.UI;

/// <summary>A list to choose from.</summary>
public sealed class ZUIDropdown : Dropdown, IZUIElement
{
    /// <summary>The text of the chosen option; nothing when there is none.</summary>
    public string CurrentSelection => Value < Options.Count ? Options[Value].Text : "";
}
