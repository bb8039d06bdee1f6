using Engine.Assets;
using Engine.Objects;
using Roded.Extensions;

namespace ZARQ.Seasonal;

/// <summary>Shows a picture of the treat that is to be collected.</summary>
public sealed class SeasonalPicture
{
    private AssetHandle<SceneObject> _handle;
    private string _key = "";

    /// <summary>Null until it has come.</summary>
    [AliveOrNull]
    public SceneObject Shown { get => IfAlive(field); private set; }

    /// <summary>Shows the picture with a key, or none for an empty key. A picture that is there already stays.</summary>
    public void Show(string key, Transform parent)
    {
        key ??= "";
        if (key == _key)
        {
            return;
        }
        Release();
        _key = key;
        if (key.Length > 0)
        {
            _handle = Loading.InstantiateAsync(key, parent);
            _handle.Completed += OnLoaded;
        }
    }

    public void Release()
    {
        _handle?.Release();
        (_handle, _key, Shown) = (null, "", null);
    }

    private void OnLoaded(AssetHandle<SceneObject> loaded)
    {
        if (loaded == _handle && Alive(loaded.Result))
        {
            Shown = loaded.Result;
            Shown.ChangeLayersRecursively(Shown.Transform.Parent.SceneObject.Layer);
        }
    }
}
