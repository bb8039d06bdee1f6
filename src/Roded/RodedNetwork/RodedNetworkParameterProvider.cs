using Roded.Configurations;
using Roded.UserData;

namespace Roded.RodedNetwork;

/// <summary>Tells the configuration server who asks, where a grown-up has agreed to that.</summary>
public sealed class RodedNetworkParameterProvider : IParameterProvider
{
    public string Key => "uuid";

    public string Value => RodedUserData.Instance.GetIdFor(nameof(Configurations));
}
