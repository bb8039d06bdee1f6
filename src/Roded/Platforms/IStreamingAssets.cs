namespace Roded.Platforms;

/// <summary>Files that come with the game and are read where they lie.</summary>
public interface IStreamingAssets
{
    bool FileExists(string uri);
}
