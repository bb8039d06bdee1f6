using System.Collections.Specialized;

namespace Roded.Platforms;

/// <summary>The store that the game is sold in.</summary>
public interface IDistributionService
{
    /// <summary>Shows an app's page there. The parameters may be null.</summary>
    void OpenProductPage(string appIdentifier, NameValueCollection parameters);
}
