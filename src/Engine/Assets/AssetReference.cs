using Engine.Objects;

namespace Engine.Assets;

/// <summary>
/// A reference to an asset by its key, which doesn't load the asset by itself. Each reference has at most one load of its
/// own; two references to one asset share the loaded object.
/// </summary>
public class AssetReference
{
    // Cached, as it is often compared.
    private string? _guid;

    /// <summary>The asset's key: its file name, unique in all content.</summary>
    [Authored]
    public string Key
    {
        get;
        set => (field, _guid) = (value, null);
    } = "";

    /// <summary>32 hex digits computed from the key, the same in every run.</summary>
    public string Guid => _guid ??= AssetKeys.GuidOf(Key);

    /// <summary>Whether there is such an asset.</summary>
    public bool IsKeyValid => AssetKeys.PathOf(Key) is not null;

    /// <summary>The load this reference owns, or null.</summary>
    public AssetHandle? Handle { get; private set; }

    public AssetHandle<T> LoadAsync<T>() where T : class
    {
        var handle = Loading.LoadAsync<T>(Key);
        Handle = handle;
        return handle;
    }

    /// <summary>A new copy of the template; releasing the handle destroys it.</summary>
    public AssetHandle<SceneObject> InstantiateAsync(Transform? parent = null) => Loading.InstantiateAsync(Key, parent);

    public void Release()
    {
        Handle?.Release();
        Handle = null;
    }

    public override string ToString() => Key;
}
