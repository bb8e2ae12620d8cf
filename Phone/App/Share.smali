# Lets the player pass a text or a photo on to somebody.
.class public Lorg/gastrolume/game/Share;
.super Ljava/lang/Object;

# What is given: the text, and behind a tab a photo in Base64, which the phone keeps among its pictures.
.method public static offer(Landroid/app/Activity;Ljava/lang/String;)V
    .registers 10
    const-string v0, "\t"
    invoke-virtual {p1, v0}, Ljava/lang/String;->split(Ljava/lang/String;)[Ljava/lang/String;
    move-result-object v0

    # intent = new Intent(ACTION_SEND).putExtra(EXTRA_TEXT, given[0]).setType("text/plain")
    new-instance v1, Landroid/content/Intent;
    const-string v2, "android.intent.action.SEND"
    invoke-direct {v1, v2}, Landroid/content/Intent;-><init>(Ljava/lang/String;)V
    const/4 v2, 0x0
    aget-object v2, v0, v2
    const-string v3, "android.intent.extra.TEXT"
    invoke-virtual {v1, v3, v2}, Landroid/content/Intent;->putExtra(Ljava/lang/String;Ljava/lang/String;)Landroid/content/Intent;
    const-string v2, "text/plain"
    invoke-virtual {v1, v2}, Landroid/content/Intent;->setType(Ljava/lang/String;)Landroid/content/Intent;
    array-length v2, v0
    const/4 v3, 0x2
    if-ne v2, v3, :offer

    # photo = BitmapFactory.decodeByteArray(bytes = Base64.decode(given[1], DEFAULT), 0, bytes.length)
    const/4 v2, 0x1
    aget-object v2, v0, v2
    const/4 v3, 0x0
    invoke-static {v2, v3}, Landroid/util/Base64;->decode(Ljava/lang/String;I)[B
    move-result-object v2
    array-length v4, v2
    invoke-static {v2, v3, v4}, Landroid/graphics/BitmapFactory;->decodeByteArray([BII)Landroid/graphics/Bitmap;
    move-result-object v2
    invoke-virtual {p0}, Landroid/app/Activity;->getContentResolver()Landroid/content/ContentResolver;
    move-result-object v3
    const-string v4, "Gastrolume"
    const/4 v5, 0x0
    invoke-static {v3, v2, v4, v5}, Landroid/provider/MediaStore$Images$Media;->insertImage(Landroid/content/ContentResolver;Landroid/graphics/Bitmap;Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;
    move-result-object v2
    if-nez v2, :kept

    # Before Android 10 the player has to allow that; then the next touch does it.
    const/4 v2, 0x1
    new-array v2, v2, [Ljava/lang/String;
    const/4 v3, 0x0
    const-string v4, "android.permission.WRITE_EXTERNAL_STORAGE"
    aput-object v4, v2, v3
    invoke-virtual {p0, v2, v3}, Landroid/app/Activity;->requestPermissions([Ljava/lang/String;I)V
    return-void

    # intent.putExtra(EXTRA_STREAM, Uri.parse(place)).setType("image/jpeg").addFlags(FLAG_GRANT_READ_URI_PERMISSION)
    :kept
    invoke-static {v2}, Landroid/net/Uri;->parse(Ljava/lang/String;)Landroid/net/Uri;
    move-result-object v2
    const-string v3, "android.intent.extra.STREAM"
    invoke-virtual {v1, v3, v2}, Landroid/content/Intent;->putExtra(Ljava/lang/String;Landroid/os/Parcelable;)Landroid/content/Intent;
    const-string v2, "image/jpeg"
    invoke-virtual {v1, v2}, Landroid/content/Intent;->setType(Ljava/lang/String;)Landroid/content/Intent;
    const/4 v2, 0x1
    invoke-virtual {v1, v2}, Landroid/content/Intent;->addFlags(I)Landroid/content/Intent;

    :offer
    const/4 v2, 0x0
    invoke-static {v1, v2}, Landroid/content/Intent;->createChooser(Landroid/content/Intent;Ljava/lang/CharSequence;)Landroid/content/Intent;
    move-result-object v1
    invoke-virtual {p0, v1}, Landroid/app/Activity;->startActivity(Landroid/content/Intent;)V
    return-void
.end method
