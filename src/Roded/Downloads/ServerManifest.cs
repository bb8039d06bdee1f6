namespace Roded.Downloads;

/// <summary>The list of the server's files.</summary>
public sealed class ServerManifest : Manifest<ManifestData>
{
    public const string Filename = "Manifest.json";

    public override string LocalFileName => Filename;
}
