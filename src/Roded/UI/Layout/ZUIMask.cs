using Engine.Screen;

namespace Roded.UI;

/// <summary>Cuts off what lies outside a rectangle with round corners.</summary>
public sealed class ZUIMask : Mask, IZUIElement;
