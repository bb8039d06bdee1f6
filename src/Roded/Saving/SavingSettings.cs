using Engine.Assets;
using Engine.Objects;

namespace Roded.Saving;

/// <summary>The texts from which the keys of the saves are made. If they change, all existing saves are lost.</summary>
public sealed class SavingSettings : DataAsset
{
    private const string Path = "Settings/Saving";

    public string SignaturePrefix = "";
    public string SignatureSuffix = "";
    public string NamePrefix = "";
    public string NameSuffix = "";

    public static SavingSettings Current => Resources.Load<SavingSettings>(Path) is { } settings && Alive(settings) ? settings : Create<SavingSettings>();
}
