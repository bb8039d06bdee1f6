/*
 * Serves a picture from disk, or a fallback set beforehand. When a download fails while a fallback
 * is alive, OnFail turns the failure into a success. GetRequestContents then reads the file if
 * there is a usable one and otherwise returns what _texture already holds.
 */
using System;
using System.IO;
using Engine.Drawing;
using Engine.Objects;

namespace Roded.Downloads.Requests;

/// <summary>A picture. Where it doesn't come, another can stand for it; then nobody is told of a failure.</summary>
[AssetRequest(".png", ".tga", ".gif", ".jpeg", ".jpg")]
public sealed class TextureDownloadRequest(string relativePath) : AssetDownloadRequest<Texture>(relativePath)
{
    private static readonly byte[] s_jpeg = [0xFF, 0xD8, 0xFF, 0xE0];
    private static readonly byte[] s_png = [0x89, 0x50, 0x4E, 0x47];

    /// <summary>
    /// Holds the fallback first; a picture loaded from disk takes its place.
    /// </summary>
    private Texture _texture;
    private bool _hasPrimaryTexture;

    public void SetFallbackTexture(Texture texture) => _texture = texture;

    /// <summary>Null if there is none. A listener that wants to keep the texture must take it in its callback.</summary>
    [AliveOrNull]
    public override Texture GetRequestContents()
    {
        if (_hasPrimaryTexture)
        {
            // Reads and decodes the file again at each call, and leaves _texture alone if nothing
            // usable is found, so a fallback survives.
            LoadFromDisk();
        }
        return IfAlive(_texture);
    }

    public override AssetDownloadRequest Clone(string relativePath) => new TextureDownloadRequest(relativePath);

    protected override void OnSuccess()
    {
        _hasPrimaryTexture = true;
        IfAlive(_texture)?.Wrap = TextureWrap.Clamp;
        base.OnSuccess();
    }

    protected override void OnFail(FailReason reason)
    {
        _hasPrimaryTexture = false;
        if (!Alive(_texture))
        {
            base.OnFail(reason);
            return;
        }
        Progress = 1;
        OnSuccess();
    }

    protected override void OnComplete()
    {
        base.OnComplete();
        // Cleared only after the base has completed, so that listeners called there can still get
        // the texture.
        _texture = null;
    }

    private static bool IsPicture(ReadOnlySpan<byte> bytes) => bytes.StartsWith(s_png) || bytes.StartsWith(s_jpeg);

    private void LoadFromDisk()
    {
        var isFetched = Files.PersistentAssets.Exists(RelativePath);
        if (!isFetched && !Files.StreamingAssets.Exists(RelativePath))
        {
            return;
        }
        var bytes = isFetched ? Files.PersistentAssets.ReadAllBytes(RelativePath) : Files.StreamingAssets.ReadAllBytes(RelativePath);
        // Contents count, not the extension. A picture only one pixel wide or high, such as 1x64,
        // is refused too.
        if (IsPicture(bytes) && PictureFile.Read(bytes, Path.GetFileNameWithoutExtension(RelativePath)) is { Width: > 1, Height: > 1 } texture)
        {
            _texture = texture;
        }
        else if (isFetched)
        {
            // Only a fetched copy is deleted; after that, the next read turns to streaming assets.
            Files.PersistentAssets.Delete(RelativePath);
        }
    }
}
