namespace Engine.Motion.States;

/// <summary>The parameters of one animator.</summary>
internal sealed class AnimatorValues
{
    private readonly float[] _values;

    // Triggers that led somewhere in this step; the layers after that one may use them too.
    private readonly bool[] _isUsed;

    public AnimatorValues(AnimatorGraph graph)
    {
        Graph = graph;
        _values = [.. graph.Parameters.ConvertAll(static parameter => parameter.Default)];
        _isUsed = new bool[_values.Length];
    }

    public AnimatorGraph Graph { get; }

    /// <summary>Below 0 stands for a parameter that there is not: it reads 0 and takes nothing.</summary>
    public float this[int parameter]
    {
        get => parameter >= 0 ? _values[parameter] : 0;
        set
        {
            if (parameter >= 0)
            {
                _values[parameter] = value;
                _isUsed[parameter] = false;
            }
        }
    }

    /// <summary>Whether a way is open. If so, its triggers are used up.</summary>
    public bool Use(AnimatorGraph.Transition way)
    {
        foreach (var condition in way.Conditions)
        {
            if (condition.Parameter < 0 || !condition.IsMet(_values[condition.Parameter]))
            {
                return false;
            }
        }
        foreach (var condition in way.Conditions)
        {
            _isUsed[condition.Parameter] |= condition.Test == AnimatorGraph.Test.Trigger;
        }
        return true;
    }

    public void DropUsedTriggers()
    {
        for (var i = 0; i < _isUsed.Length; i++)
        {
            if (_isUsed[i])
            {
                this[i] = 0;
            }
        }
    }
}
