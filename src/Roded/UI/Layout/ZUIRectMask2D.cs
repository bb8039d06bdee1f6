using Engine.Screen;

namespace Roded.UI;

/// <summary>Cuts off everything outside a plain rectangle.</summary>
public sealed class ZUIRectMask2D : Mask, IZUIElement;
