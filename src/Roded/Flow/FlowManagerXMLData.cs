using System.Collections.Generic;

namespace Roded.Flow;

/// <summary>All screens, and the actions that work on each of them.</summary>
public sealed class FlowManagerXMLData
{
    public Dictionary<string, ViewNode> Views = [];
    public Dictionary<string, ActionNode> FlowActions = [];
}
