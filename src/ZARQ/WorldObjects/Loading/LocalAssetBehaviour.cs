using System.Collections.Generic;
using ZARQ.Assets;

namespace ZARQ.WorldObjects;

/// <summary>Loads a model at one of its places.</summary>
public class LocalAssetBehaviour : WorldObjectBehavior
{
    public List<LocalAssetAnchor> m_Anchors = [];
}
