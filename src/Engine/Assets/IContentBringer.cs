using System;

namespace Engine.Assets;

/// <summary>Downloads content that is missing when it is needed.</summary>
public interface IContentBringer
{
    /// <summary>Starts a download, and returns true if loading has to wait for it. Returns false for unknown assets and for those that are here.</summary>
    /// <param name="progressed">Called now and then with the progress from 0 to 1.</param>
    /// <param name="ended">Called in a later frame, with an error message or null.</param>
    bool TryBring(string key, Action<float> progressed, Action<string?> ended);
}
