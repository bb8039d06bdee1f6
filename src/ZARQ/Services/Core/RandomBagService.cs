using System.Collections.Generic;
using System.Linq;
using Roded.Collections;

namespace ZARQ.Services.Core;

/// <summary>Bags to draw from that things of one kind share, so that nothing comes twice before everything came once.</summary>
public class RandomBagService : IService
{
    private static readonly Dictionary<string, ShuffleBag<object>> s_sharedShuffleBags = [];

    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.RandomBag;

    public bool IsHandlingPauseManager => false;

    /// <summary>The first bag of a tag stays.</summary>
    public void TryAdd<T>(string tag, List<T> items)
    {
        if (!s_sharedShuffleBags.ContainsKey(tag))
        {
            s_sharedShuffleBags.Add(tag, new ShuffleBag<object>(items.Cast<object>().ToList()));
        }
    }

    public T GetNext<T>(string tag) => s_sharedShuffleBags.TryGetValue(tag, out var bag) && bag.GetNext() is T item ? item : default;

    public void AddItemToCurrentBag<T>(string tag, T item)
    {
        if (s_sharedShuffleBags.TryGetValue(tag, out var bag) && !bag.Contains(item))
        {
            bag.Add(item);
        }
    }

    public void RemoveItemFromCurrentBag<T>(string tag, T item)
    {
        if (s_sharedShuffleBags.TryGetValue(tag, out var bag) && bag.Contains(item))
        {
            bag.Remove(item);
        }
    }

    public bool Contains(string tag) => s_sharedShuffleBags.ContainsKey(tag);

    public void Remove(string tag)
    {
        if (s_sharedShuffleBags.Remove(tag, out var bag))
        {
            bag.Dispose();
        }
    }

    public void Dispose()
    {
        foreach (var bag in s_sharedShuffleBags.Values)
        {
            bag.Dispose();
        }
        s_sharedShuffleBags.Clear();
    }
}
