using Engine.Screen.Controls;

namespace Roded.UI;

/// <summary>A list of the screen kit that is pulled up and down.</summary>
public sealed class ZUIScrollRect : ScrollView, IZUIElement;
