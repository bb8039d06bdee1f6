using Roded.Configurations;
using Roded.UserData;

namespace Roded.RodedNetwork;

/// <summary>Describes the player to the configuration server, if a grown-up has agreed to that.</summary>
public sealed class RodedNetworkParameterProvider : IParameterProvider
{
    public string Key => "uuid";

    public string Value => RodedUserData.Instance.GetIdFor(nameof(Configurations));
}
