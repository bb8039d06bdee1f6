using System;

namespace Engine.Assets;

/// <summary>Somebody who can bring content that isn't here yet.</summary>
public interface IContentBringer
{
    /// <summary>False when he knows nothing of it, or has brought it already. Otherwise whoever loads it waits.</summary>
    /// <param name="progressed">Told now and then how much has come, from 0 to 1.</param>
    /// <param name="ended">Called in a later frame, with what went wrong or null.</param>
    bool TryBring(string key, Action<float> progressed, Action<string?> ended);
}
