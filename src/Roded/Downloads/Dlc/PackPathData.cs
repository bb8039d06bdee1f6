using System.Collections.Generic;

namespace Roded.Downloads.Dlc;

/// <summary>The paths of a pack's content.</summary>
public sealed class PackPathData(string name)
{
    private readonly List<BundlePathData> _bundles = [];

    public string Name { get; } = name;

    public IReadOnlyList<BundlePathData> BundlePathDatas => _bundles;

    /// <summary>Null when it has no such bundle.</summary>
    public BundlePathData GetBundlePathData(string bundleName) => _bundles.Find(bundle => bundle.Name == bundleName);

    public bool BundlePathDataExists(string bundleName) => GetBundlePathData(bundleName) is not null;

    public void AddBundlePathData(string bundleName, string path, ulong offset) => AddBundlePathData(new BundlePathData(bundleName, path, offset));

    public void AddBundlePathData(BundlePathData bundle) => _bundles.Add(bundle);

    public override string ToString() => $"Group name: {Name} Bundle Data: {string.Join(". ", _bundles)}";
}

/// <summary>Where a bundle lies: a file, or a place in a larger one.</summary>
public sealed class BundlePathData(string name, string bundlePath, ulong bundleOffset)
{
    public string Name { get; } = name;

    public string BundlePath { get; set; } = bundlePath;

    public ulong BundleOffset { get; } = bundleOffset;

    public override string ToString() => $"Bundle name: {Name} BundlePath: {BundlePath} BundleOffset: {BundleOffset}";
}
