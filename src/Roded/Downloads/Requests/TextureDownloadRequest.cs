using System.IO;
using Engine.Drawing;

namespace Roded.Downloads.Requests;

[AssetRequest(".png", ".tga", ".gif", ".jpeg", ".jpg")]
public sealed class TextureDownloadRequest(string relativePath) : AssetDownloadRequest<Texture>(relativePath)
{
    private Texture _fallback;

    /// <summary>Shown where what has come is no picture.</summary>
    public void SetFallbackTexture(Texture texture) => _fallback = texture;

    protected override Texture Read(string file) => IfAlive(file.Length > 0 ? PictureFile.Read(File.ReadAllBytes(file), Path.GetFileNameWithoutExtension(file)) : null) ?? _fallback;
}
