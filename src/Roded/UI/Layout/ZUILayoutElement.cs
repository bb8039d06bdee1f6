using Engine.Screen.Layout;

namespace Roded.UI;

/// <summary>Says what size something of the screen kit wants in a layout.</summary>
public class ZUILayoutElement : LayoutElement, IZUIElement;
