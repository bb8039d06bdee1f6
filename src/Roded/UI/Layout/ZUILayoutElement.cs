using Engine.Screen.Layout;

namespace Roded.UI;

/// <summary>The size that an element of the interface kit wants in a layout.</summary>
public class ZUILayoutElement : LayoutElement, IZUIElement;
