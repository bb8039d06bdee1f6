namespace Roded.UI;

/// <summary>The handle of a slider.</summary>
public sealed class ZUISliderHandle : ZUIImage;
