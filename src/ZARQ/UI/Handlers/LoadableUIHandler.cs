using System;
using Engine.Assets;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>Stands for a piece of the display that is loaded only while somebody needs it.</summary>
public class LoadableUIHandler : UIHandler
{
    /// <summary>Told once, when the piece is there.</summary>
    public event Action<UIHandler> UIHandlerLoaded
    {
        add { }
        remove { }
    }

    public AssetReference AssetReference = new();

    [Authored]
    protected Transform m_LoadedPrefabAnchor;

    /// <summary>The real one, or null.</summary>
    [AliveOrNull]
    public UIHandler LoadedUIHandler => null;

    public void LoadPrefab(Action<UIHandler> onPrefabLoadedAction)
    {
    }

    public void ReleasePrefab()
    {
    }
}
