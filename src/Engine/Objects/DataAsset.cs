namespace Engine.Objects;

/// <summary>
/// Data that stands in a file of its own and is shared by all who refer to it: settings, lists, definitions.
/// Content makes them; code may make and copy them too.
/// </summary>
public abstract class DataAsset : EngineObject
{
    private bool _isEnabled;

    /// <summary>The file's name; a copy keeps it.</summary>
    public string AssetName { get; set; } = "";

    /// <summary>After its fields are filled, inside the call that loads or makes it.</summary>
    protected internal virtual void OnAssetEnabled()
    {
    }

    /// <summary>Before it is unloaded or destroyed.</summary>
    protected internal virtual void OnAssetDisabled()
    {
    }

    protected internal virtual void OnAssetDestroyed()
    {
    }

    /// <summary>Makes an asset in code, with its fields at their defaults.</summary>
    public static T Create<T>() where T : DataAsset, new()
    {
        var asset = new T { AssetName = typeof(T).Name };
        asset.Enable();
        return asset;
    }

    internal void Enable()
    {
        _isEnabled = true;
        Guard.Run(this, static a => a.OnAssetEnabled());
    }

    internal override void Demolish()
    {
        if (_isEnabled)
        {
            _isEnabled = false;
            Guard.Run(this, static a => a.OnAssetDisabled());
        }
        Guard.Run(this, static a => a.OnAssetDestroyed());
    }

    public override string ToString() => $"{AssetName} ({GetType().Name})";
}
