using Engine.Objects;

namespace Roded.Initialization;

/// <summary>What a module of the framework can be told; above all, whether it runs.</summary>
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
