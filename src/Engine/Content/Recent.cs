using System.Collections.Concurrent;
using System.Threading;

namespace Engine.Content;

/// <summary>Remembers what was asked for lately. Each time so many were added, those go that nobody has asked for since the last time.</summary>
internal sealed class Recent<T>(int most) where T : class
{
    private ConcurrentDictionary<string, T> _asked = new();
    private ConcurrentDictionary<string, T> _before = new();
    private int _added;

    public T? Find(string name)
        => _asked.TryGetValue(name, out var found) ? found : _before.TryGetValue(name, out found) ? Add(name, found) : null;

    public T Add(string name, T value)
    {
        if (Interlocked.Increment(ref _added) % most == 0)
        {
            (_before, _asked) = (_asked, new());
        }
        return _asked[name] = value;
    }
}
