using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>An asset with one thing for each pup. Of two for the same pup the first counts.</summary>
public abstract class PupTable<T> : DataAsset where T : class
{
    private Dictionary<CharacterName, T> m_OfPups;

    protected abstract IEnumerable<(CharacterName Name, T Data)> Entries { get; }

    public void Initialize()
    {
        m_OfPups = [];
        foreach (var (name, data) in Entries)
        {
            m_OfPups.TryAdd(name, data);
        }
    }

    protected T Find(CharacterName characterName)
    {
        if (m_OfPups is not { Count: > 0 })
        {
            Initialize();
        }
        return m_OfPups.GetValueOrDefault(characterName);
    }
}
