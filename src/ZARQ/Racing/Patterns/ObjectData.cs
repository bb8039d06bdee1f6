using Engine.Assets;
using Engine.Objects;

namespace ZARQ.PatternGeneration;

/// <summary>One thing of a pool: where it came from, and the thing itself.</summary>
public class ObjectData
{
    public AssetReference AssetReference { get; set; }

    [AliveOrNull]
    public SceneObject Object => IfAlive(PatternObject);

    protected SceneObject PatternObject { get; set; }

    /// <summary>Lets it begin anew.</summary>
    public virtual void Reset()
    {
    }

    public virtual void Initialize(SceneObject patternObject) => PatternObject = patternObject;

    public virtual void Dispose()
    {
    }

    public virtual void DeleteObject()
    {
        Destroy(Object);
        PatternObject = null;
    }
}
