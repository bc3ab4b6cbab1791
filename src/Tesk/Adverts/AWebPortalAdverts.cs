using Tesk.Loader;
using Tesk.Utils;

namespace Tesk.Adverts;

/// <summary>The adverts of a web page that carries the game. They begin when the page's own library has started.</summary>
public abstract class AWebPortalAdverts : AAdverts, IDependencyOwner
{
    public IEnumerable<Type> GetDependencies() => [typeof(IWebGLInitializer)];
}
