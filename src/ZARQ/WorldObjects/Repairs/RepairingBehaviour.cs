using System.Collections.Generic;
using Engine.Objects;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>Cheers when a repair is done.</summary>
public class RepairingBehaviour : WorldObjectBehavior, IValidator
{
    [Authored]
    protected string m_RepairCompleteVO = "KESTAN_REACTIONS_PRAISE_RANDOM";

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => null;
}
