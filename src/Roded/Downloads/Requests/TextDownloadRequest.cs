/*
 * Reads a finished text file from disk anew at each call.
 */
using System;

namespace Roded.Downloads.Requests;

[AssetRequest(".txt", ".xml", ".yaml", ".json")]
public sealed class TextDownloadRequest(string relativePath) : AssetDownloadRequest<string>(relativePath)
{
    /// <summary>
    /// The persistent copy wins over the one in streaming assets. If neither exists the result is
    /// empty, so a missing file looks like an empty one.
    /// </summary>
    public override string GetRequestContents()
        => !IsComplete ? throw new InvalidOperationException("The request has not finished downloading; cannot get text from " + RelativePath)
            : Files.PersistentAssets.Exists(RelativePath) ? Files.PersistentAssets.ReadAllText(RelativePath)
            : Files.StreamingAssets.Exists(RelativePath) ? Files.StreamingAssets.ReadAllText(RelativePath) : "";

    public override AssetDownloadRequest Clone(string relativePath) => new TextDownloadRequest(relativePath);
}
