using Engine.Objects;
using Roded.UserData;

namespace Roded.Settings;

/// <summary>
/// Lets a grown-up agree to data being sent to a server, or take that back. It is hidden if there is no such server and nobody has agreed.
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
