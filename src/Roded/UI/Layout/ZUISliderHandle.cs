namespace Roded.UI;

/// <summary>What is dragged along a slider.</summary>
public sealed class ZUISliderHandle : ZUIImage;
