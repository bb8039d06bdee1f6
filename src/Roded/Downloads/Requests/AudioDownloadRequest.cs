/*
 * Downloads .mp3 files through the shared request base; reading the contents throws in every case,
 * even after a successful download.
 */
using System;
using Engine.Sound;

namespace Roded.Downloads.Requests;

/// <summary>Keeps sounds like the server's. They can't be played yet.</summary>
[AssetRequest(".mp3")]
public sealed class AudioDownloadRequest(string relativePath) : AssetDownloadRequest<SoundClip>(relativePath)
{
    /// <summary>
    /// The first matching arm decides the message, so a finished request that failed and left no
    /// file reports the missing file, not the failure.
    /// </summary>
    public override SoundClip GetRequestContents() => throw (this switch
    {
        { IsComplete: false } => new InvalidOperationException("The request has not finished downloading; cannot get Audio Clip from " + RelativePath),
        _ when !Files.PersistentAssets.Exists(RelativePath) => new InvalidOperationException("The file does not exist on disk; cannot get Audio Clip from " + RelativePath),
        { Failed: true } => new InvalidOperationException("The request failed downloading; cannot get Audio Clip content from " + RelativePath),
        _ => (Exception)new NotImplementedException("Loading an audio clip from disk has not been implemented yet."),
    });

    /// <summary>
    /// Only the kind of request carries over; the path is the caller's, and no state is copied.
    /// </summary>
    public override AssetDownloadRequest Clone(string relativePath) => new AudioDownloadRequest(relativePath);
}
