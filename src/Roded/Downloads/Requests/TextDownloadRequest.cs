using System.IO;

namespace Roded.Downloads.Requests;

[AssetRequest(".txt", ".xml", ".yaml", ".json")]
public sealed class TextDownloadRequest(string relativePath) : AssetDownloadRequest<string>(relativePath)
{
    protected override string Read(string file) => file.Length > 0 ? File.ReadAllText(file) : "";
}
