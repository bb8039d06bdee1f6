namespace Roded.Downloads;

/// <summary>What the server has.</summary>
public sealed class ServerManifest : Manifest<ManifestData>
{
    public const string Filename = "Manifest.json";

    public override string LocalFileName => Filename;
}
