using System;
using System.Collections.Generic;

namespace Roded.RodedNetwork.Distribution;

/// <summary>Opens the page of one of the maker's other games in a store. Whoever asks has asked a grown-up first.</summary>
public interface IAppDistributor
{
    /// <param name="parameters">What the store is told of the way here.</param>
    void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters);

    void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters);

    void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters);

    /// <summary>The store lies over the game.</summary>
    bool StoreViewActive { get; }

    /// <summary>True when the store comes to lie over the game, false when it goes.</summary>
    event Action<bool> StoreViewOpened;
}
