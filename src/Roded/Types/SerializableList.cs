using System;
using System.Collections.Generic;
using Engine.Content;
using Engine.Objects;

namespace Roded.Types;

/// <summary>A list of lists is more than some content can hold; this one brings its own.</summary>
[Serializable]
public class SerializableList<T> : List<T>, IContentHooks
{
    [Authored]
    private List<T> _elements = [];

    public void BeforeWrite() => _elements = [.. this];

    public void AfterRead()
    {
        Clear();
        AddRange(_elements);
    }
}
