/*
 * Downloads films under the shared request rules, while reading their contents always throws.
 */
using System;
using Engine.Drawing;

namespace Roded.Downloads.Requests;

/// <summary>Keeps films like the server's. They can't be shown yet.</summary>
[AssetRequest(".mp4")]
public sealed class VideoDownloadRequest(string relativePath) : AssetDownloadRequest<Texture>(relativePath)
{
    /// <summary>
    /// The first arm that fits decides the message, so the order matters: a failed request whose
    /// file is also missing reports the missing file. Even a good download ends in
    /// NotImplementedException.
    /// </summary>
    public override Texture GetRequestContents() => throw (this switch
    {
        { IsComplete: false } => new InvalidOperationException("The request has not finished downloading; cannot get Moview Texture from " + RelativePath),
        _ when !Files.PersistentAssets.Exists(RelativePath) => new InvalidOperationException("The file does not exist on disk; cannot get Movie Texture from " + RelativePath),
        { Failed: true } => new InvalidOperationException("The request failed downloading; cannot get Movie Texture content from " + RelativePath),
        _ => (Exception)new NotImplementedException("Loading an video from disk has not been implemented yet."),
    });

    public override AssetDownloadRequest Clone(string relativePath) => new VideoDownloadRequest(relativePath);
}
