using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Objects;

namespace ZARQ.Audio;

/// <summary>
/// Copies of one template, which the sounds in the world use in turn. A loop over the pool skips copies that were destroyed with
/// their parent.
/// </summary>
/// <param name="fullMessage">{0} stands for the number of copies.</param>
internal sealed class SoundPool<T>(string template, string fullMessage) : IEnumerable<T> where T : SceneComponent
{
    private readonly List<T> m_Handlers = [];

    /// <summary>A free one, or a new one while there aren't too many.</summary>
    /// <param name="home">Where new ones stand.</param>
    [AliveOrNull]
    public T Take(Transform home, Predicate<T> isFree)
    {
        for (var i = 0; i < m_Handlers.Count; i++)
        {
            if (!Alive(m_Handlers[i]))
            {
                m_Handlers[i] = Create(home);
            }
            if (Alive(m_Handlers[i]) && isFree(m_Handlers[i]))
            {
                return m_Handlers[i];
            }
        }
        if (m_Handlers.Count >= ZARQAudioManager.DEFAULT_AUDIO_SOURCE_POOL_MAX_SIZE)
        {
            ZARQAudioManager.Report(string.Format(fullMessage, m_Handlers.Count));
            return null;
        }
        return Add(home);
    }

    /// <summary>Begins anew with a few fresh ones.</summary>
    public void Refill(Transform home)
    {
        foreach (var handler in this)
        {
            Life.Destroy(handler.SceneObject);
        }
        m_Handlers.Clear();
        for (var i = 0; i < ZARQAudioManager.DEFAULT_AUDIO_SOURCE_POOL_SIZE; i++)
        {
            Add(home);
        }
    }

    public IEnumerator<T> GetEnumerator() => m_Handlers.Where(Alive).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    [AliveOrNull]
    private T Add(Transform home)
    {
        var created = Create(home);
        if (Alive(created))
        {
            m_Handlers.Add(created);
        }
        return IfAlive(created);
    }

    [AliveOrNull]
    private T Create(Transform home)
        => Resources.Load<SceneObject>("Prefabs/" + template) is { } original ? Life.Instantiate(original, home).GetComponent<T>() : null;
}
