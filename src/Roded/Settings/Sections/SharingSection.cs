using Engine.Objects;
using Roded.UserData;

namespace Roded.Settings;

/// <summary>
/// Lets a grown-up take back what a server may be told, or agree to it. Without such a server it isn't there, unless somebody has agreed:
/// the server may only be away.
/// </summary>
public sealed class SharingSection : ToggleSwitchSection
{
    [Authored]
    private SharedData _what;

    protected override bool IsSectionEnabled() => base.IsSectionEnabled() && (Sharing.Named & _what) != SharedData.Nothing;

    protected override bool LoadState() => Sharing.IsAgreedTo(_what);

    protected override void SaveState(bool isOn)
    {
        if (isOn)
        {
            Sharing.Agree(_what);
        }
        else
        {
            Sharing.Refuse(_what);
        }
    }
}

/// <summary>The row in which they stand.</summary>
public sealed class SharingRow : SettingsSection
{
    protected override bool IsSectionEnabled() => base.IsSectionEnabled() && (Sharing.Named & SharedData.Anything) != SharedData.Nothing;
}
