using Engine.Objects;

namespace Roded.Initialization;

/// <summary>The settings of a module of the framework, such as whether it runs.</summary>
public abstract class ModuleSettings : DataAsset
{
    [Authored]
    private bool _isEnabled = true;

    public bool IsEnabled
    {
        get => _isEnabled;
        set => _isEnabled = value;
    }
}

/// <summary>Settings that differ from store to store.</summary>
public abstract class PlatformSpecificModuleSettings : ModuleSettings;
