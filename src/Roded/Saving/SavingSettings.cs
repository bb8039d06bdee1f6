using Engine.Assets;
using Engine.Objects;

namespace Roded.Saving;

/// <summary>What signs and hides the saves. Whoever changes these texts loses every save that was made with the old ones.</summary>
public sealed class SavingSettings : DataAsset
{
    private const string Path = "Settings/Saving";

    public string SignaturePrefix = "";
    public string SignatureSuffix = "";
    public string NamePrefix = "";
    public string NameSuffix = "";

    public static SavingSettings Current => Resources.Load<SavingSettings>(Path) is { } settings && Alive(settings) ? settings : Create<SavingSettings>();
}
