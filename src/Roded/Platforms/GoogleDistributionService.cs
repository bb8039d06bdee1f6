namespace Roded.Platforms;

public sealed class GoogleDistributionService(string host) : DistributionService(host)
{
    protected override string Path => "store/apps/details";

    protected override string IdentifierKey => "id";
}
