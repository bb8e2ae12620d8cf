# Answers the page's requests from the files in the application, and leaves other addresses to other applications.
.class public Lorg/gastrolume/game/Package;
.super Landroid/webkit/WebViewClient;

.field private final app:Landroid/app/Activity;

.method public constructor <init>(Landroid/app/Activity;)V
    .registers 2
    invoke-direct {p0}, Landroid/webkit/WebViewClient;-><init>()V
    iput-object p1, p0, Lorg/gastrolume/game/Package;->app:Landroid/app/Activity;
    return-void
.end method

.method private static isOwn(Landroid/webkit/WebResourceRequest;)Z
    .registers 3
    invoke-interface {p0}, Landroid/webkit/WebResourceRequest;->getUrl()Landroid/net/Uri;
    move-result-object v0
    invoke-virtual {v0}, Landroid/net/Uri;->getHost()Ljava/lang/String;
    move-result-object v0
    const-string v1, "game.localhost"
    invoke-virtual {v1, v0}, Ljava/lang/String;->equals(Ljava/lang/Object;)Z
    move-result v0
    return v0
.end method

# A script, a style and the program run only under their own names.
.method private static kindOf(Ljava/lang/String;)Ljava/lang/String;
    .registers 4
    const-string v0, ".js"
    invoke-virtual {p0, v0}, Ljava/lang/String;->endsWith(Ljava/lang/String;)Z
    move-result v1
    const-string v2, "text/javascript"
    if-nez v1, :found
    const-string v0, ".html"
    invoke-virtual {p0, v0}, Ljava/lang/String;->endsWith(Ljava/lang/String;)Z
    move-result v1
    const-string v2, "text/html"
    if-nez v1, :found
    const-string v0, ".css"
    invoke-virtual {p0, v0}, Ljava/lang/String;->endsWith(Ljava/lang/String;)Z
    move-result v1
    const-string v2, "text/css"
    if-nez v1, :found
    const-string v0, ".png"
    invoke-virtual {p0, v0}, Ljava/lang/String;->endsWith(Ljava/lang/String;)Z
    move-result v1
    const-string v2, "image/png"
    if-nez v1, :found
    const-string v2, "application/octet-stream"
    :found
    return-object v2
.end method

.method public shouldInterceptRequest(Landroid/webkit/WebView;Landroid/webkit/WebResourceRequest;)Landroid/webkit/WebResourceResponse;
    .registers 12
    invoke-static {p2}, Lorg/gastrolume/game/Package;->isOwn(Landroid/webkit/WebResourceRequest;)Z
    move-result v0
    if-nez v0, :own
    const/4 v0, 0x0
    return-object v0
    :own
    # path = request.getUrl().getPath().substring(1)
    invoke-interface {p2}, Landroid/webkit/WebResourceRequest;->getUrl()Landroid/net/Uri;
    move-result-object v0
    move-object v6, v0
    invoke-virtual {v0}, Landroid/net/Uri;->getPath()Ljava/lang/String;
    move-result-object v0
    const/4 v1, 0x1
    invoke-virtual {v0, v1}, Ljava/lang/String;->substring(I)Ljava/lang/String;
    move-result-object v0

    # So the page tells what the player shall be reminded of. A phone that refuses plays on without.
    const-string v1, "remind"
    invoke-virtual {v1, v0}, Ljava/lang/String;->equals(Ljava/lang/Object;)Z
    move-result v1
    if-eqz v1, :sharing
    iget-object v1, p0, Lorg/gastrolume/game/Package;->app:Landroid/app/Activity;
    invoke-virtual {v6}, Landroid/net/Uri;->getQuery()Ljava/lang/String;
    move-result-object v6
    :plan_start
    invoke-static {v1, v6}, Lorg/gastrolume/game/Reminder;->plan(Landroid/app/Activity;Ljava/lang/String;)V
    :plan_end
    .catch Ljava/lang/RuntimeException; {:plan_start .. :plan_end} :file
    goto :file

    # And what he wants to pass on to others.
    :sharing
    const-string v1, "share"
    invoke-virtual {v1, v0}, Ljava/lang/String;->equals(Ljava/lang/Object;)Z
    move-result v1
    if-eqz v1, :file
    iget-object v1, p0, Lorg/gastrolume/game/Package;->app:Landroid/app/Activity;
    invoke-virtual {v6}, Landroid/net/Uri;->getQuery()Ljava/lang/String;
    move-result-object v6
    :share_start
    invoke-static {v1, v6}, Lorg/gastrolume/game/Share;->offer(Landroid/app/Activity;Ljava/lang/String;)V
    :share_end
    .catch Ljava/lang/Throwable; {:share_start .. :share_end} :file
    :file
    invoke-static {v0}, Lorg/gastrolume/game/Package;->kindOf(Ljava/lang/String;)Ljava/lang/String;
    move-result-object v2
    const-string v3, "UTF-8"
    new-instance v6, Ljava/util/HashMap;
    invoke-direct {v6}, Ljava/util/HashMap;-><init>()V
    :try_start
    iget-object v7, p0, Lorg/gastrolume/game/Package;->app:Landroid/app/Activity;
    invoke-virtual {v7}, Landroid/app/Activity;->getAssets()Landroid/content/res/AssetManager;
    move-result-object v7
    invoke-virtual {v7, v0}, Landroid/content/res/AssetManager;->open(Ljava/lang/String;)Ljava/io/InputStream;
    move-result-object v7
    :try_end
    .catch Ljava/io/IOException; {:try_start .. :try_end} :absent
    const/16 v4, 0xc8
    const-string v5, "OK"
    goto :answer
    :absent
    const/4 v7, 0x0
    const/16 v4, 0x194
    const-string v5, "Not Found"
    :answer
    new-instance v1, Landroid/webkit/WebResourceResponse;
    invoke-direct/range {v1 .. v7}, Landroid/webkit/WebResourceResponse;-><init>(Ljava/lang/String;Ljava/lang/String;ILjava/lang/String;Ljava/util/Map;Ljava/io/InputStream;)V
    return-object v1
.end method

.method public shouldOverrideUrlLoading(Landroid/webkit/WebView;Landroid/webkit/WebResourceRequest;)Z
    .registers 7
    invoke-interface {p2}, Landroid/webkit/WebResourceRequest;->getUrl()Landroid/net/Uri;
    move-result-object v0
    iget-object v1, p0, Lorg/gastrolume/game/Package;->app:Landroid/app/Activity;
    invoke-static {p2}, Lorg/gastrolume/game/Package;->isOwn(Landroid/webkit/WebResourceRequest;)Z
    move-result v2
    if-eqz v2, :foreign
    invoke-virtual {v0}, Landroid/net/Uri;->getPath()Ljava/lang/String;
    move-result-object v2
    const-string v3, "/quit"
    invoke-virtual {v3, v2}, Ljava/lang/String;->equals(Ljava/lang/Object;)Z
    move-result v2
    if-eqz v2, :done
    invoke-virtual {v1}, Landroid/app/Activity;->finishAndRemoveTask()V
    const/4 v2, 0x1
    :done
    return v2

    # app.startActivity(new Intent(ACTION_VIEW, url)); a phone without a browser or a mailbox does nothing
    :foreign
    :try_start
    new-instance v2, Landroid/content/Intent;
    const-string v3, "android.intent.action.VIEW"
    invoke-direct {v2, v3, v0}, Landroid/content/Intent;-><init>(Ljava/lang/String;Landroid/net/Uri;)V
    invoke-virtual {v1, v2}, Landroid/app/Activity;->startActivity(Landroid/content/Intent;)V
    :try_end
    .catch Landroid/content/ActivityNotFoundException; {:try_start .. :try_end} :nobody
    :nobody
    const/4 v0, 0x1
    return v0
.end method

# A phone that needs memory may take the page's. The page begins anew, with what was saved.
.method public onRenderProcessGone(Landroid/webkit/WebView;Landroid/webkit/RenderProcessGoneDetail;)Z
    .registers 4
    iget-object v0, p0, Lorg/gastrolume/game/Package;->app:Landroid/app/Activity;
    invoke-virtual {v0}, Landroid/app/Activity;->recreate()V
    const/4 v0, 0x1
    return v0
.end method
