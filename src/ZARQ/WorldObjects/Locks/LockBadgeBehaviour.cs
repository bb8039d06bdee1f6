using System.Collections.Generic;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>Shows what a locked thing will be while the player's pup stands at its badge.</summary>
public class LockBadgeBehaviour : WorldObjectBehavior, IValidator
{
    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => null;
}
