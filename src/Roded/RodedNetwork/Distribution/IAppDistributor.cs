using System;
using System.Collections.Generic;

namespace Roded.RodedNetwork.Distribution;

/// <summary>Opens the store's page of another game of the maker. The caller must have asked a grown-up before.</summary>
public interface IAppDistributor
{
    /// <param name="parameters">Tell the store from where the player comes.</param>
    void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters);

    void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters);

    void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters);

    /// <summary>The store lies over the game.</summary>
    bool StoreViewActive { get; }

    /// <summary>True when the store comes to lie over the game, false when it goes.</summary>
    event Action<bool> StoreViewOpened;
}
