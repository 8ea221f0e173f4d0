namespace DezoStore;

/// <summary>Carries the requests to the web service, so that they outlive every scene and every page.</summary>
public sealed class WebServiceCoroutineRunner : PersistentRunner<WebServiceCoroutineRunner>;
