namespace Engine.Assets;

/// <summary>Takes much memory, so it goes when nobody but <see cref="Resources"/> remembers it.</summary>
internal interface ILargeAsset;
