/*
 * Gives the base service the path and the identifier key of one store.
 */
namespace Roded.Platforms;

public sealed class AmazonDistributionService(string host) : DistributionService(host)
{
    protected override string Path => "gp/mas/dl/android";

    protected override string IdentifierKey => "p";
}
