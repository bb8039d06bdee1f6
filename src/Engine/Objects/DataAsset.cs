using System;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine.Objects;

/// <summary>Data in a file of its own, which all users share: settings, lists, definitions. Code can also make and copy it.</summary>
public abstract class DataAsset : EngineObject
{
    private static readonly ConcurrentQueue<DataAsset> s_leaving = new();

    private readonly int _run = App.RunNumber;
    private bool _isEnabled;

    protected DataAsset() => GC.SuppressFinalize(this);

    // Loaded, and nobody has it any more. Its last hook belongs on the main thread.
    ~DataAsset() => s_leaving.Enqueue(this);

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

    /// <summary>The asset comes from a file: it is released with its last user, and loaded again when it is needed.</summary>
    internal void EnableLoaded()
    {
        Enable();
        if (DisableHook(GetType()))
        {
            GC.ReRegisterForFinalize(this);
        }
    }

    internal void Enable()
    {
        _isEnabled = true;
        Guard.Run(this, static a => a.OnAssetEnabled());
    }

    internal void Disable()
    {
        if (_isEnabled)
        {
            _isEnabled = false;
            GC.SuppressFinalize(this);
            Guard.Run(this, static a => a.OnAssetDisabled());
        }
    }

    /// <summary>Runs the last hooks of those that were found to be nobody's.</summary>
    internal static void DisableLeaving()
    {
        while (s_leaving.TryDequeue(out var asset))
        {
            if (asset._run == App.RunNumber)
            {
                asset.Disable();
            }
        }
    }

    internal override void OnEnd()
    {
        Disable();
        Guard.Run(this, static a => a.OnAssetDestroyed());
    }

    private static bool DisableHook(Type type)
        => type.GetMethod(nameof(OnAssetDisabled), BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [])!.DeclaringType != typeof(DataAsset);

    public override string ToString() => $"{AssetName} ({GetType().Name})";
}
