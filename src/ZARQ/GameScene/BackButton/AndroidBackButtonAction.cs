using System.Collections.Generic;

namespace ZARQ.Utilities;

/// <summary>The base of all reactions to the back key.</summary>
public abstract class AndroidBackButtonAction
{
    public abstract void Initialize(Dictionary<string, object> parameters);

    public abstract void Dispose();

    public abstract bool CanTriggerAction();

    public abstract void TriggerAction();
}
