using Engine.Screen;

namespace Roded.UI;

/// <summary>Cuts off everything outside a rectangle with round corners.</summary>
public sealed class ZUIMask : Mask, IZUIElement;
