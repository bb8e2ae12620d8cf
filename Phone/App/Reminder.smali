# Tells the player something while he is elsewhere.
.class public Lorg/gastrolume/game/Reminder;
.super Landroid/content/BroadcastReceiver;

.method public constructor <init>()V
    .registers 1
    invoke-direct {p0}, Landroid/content/BroadcastReceiver;-><init>()V
    return-void
.end method

# These reminders and no others from now on. Each is a line: the seconds until then, whether it comes daily, title and text.
.method public static plan(Landroid/app/Activity;Ljava/lang/String;)V
    .registers 10
    if-nez p1, :given
    const-string p1, ""
    :given
    # kept = app.getSharedPreferences("reminders", MODE_PRIVATE); change = kept.edit()
    const-string v0, "reminders"
    const/4 v1, 0x0
    invoke-virtual {p0, v0, v1}, Landroid/app/Activity;->getSharedPreferences(Ljava/lang/String;I)Landroid/content/SharedPreferences;
    move-result-object v0
    invoke-interface {v0}, Landroid/content/SharedPreferences;->edit()Landroid/content/SharedPreferences$Editor;
    move-result-object v1

    # From Android 13 on the player has to allow them. Who comes back for the first time is asked, and never again.
    sget v2, Landroid/os/Build$VERSION;->SDK_INT:I
    const/16 v3, 0x21
    if-lt v2, v3, :keep
    invoke-virtual {p1}, Ljava/lang/String;->isEmpty()Z
    move-result v2
    if-eqz v2, :keep
    const-string v2, "lines"
    const-string v3, ""
    invoke-interface {v0, v2, v3}, Landroid/content/SharedPreferences;->getString(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;
    move-result-object v2
    invoke-virtual {v2}, Ljava/lang/String;->isEmpty()Z
    move-result v2
    if-nez v2, :keep
    const-string v2, "asked"
    const/4 v3, 0x0
    invoke-interface {v0, v2, v3}, Landroid/content/SharedPreferences;->getBoolean(Ljava/lang/String;Z)Z
    move-result v3
    if-nez v3, :keep
    const/4 v3, 0x1
    invoke-interface {v1, v2, v3}, Landroid/content/SharedPreferences$Editor;->putBoolean(Ljava/lang/String;Z)Landroid/content/SharedPreferences$Editor;
    new-array v2, v3, [Ljava/lang/String;
    const/4 v3, 0x0
    const-string v4, "android.permission.POST_NOTIFICATIONS"
    aput-object v4, v2, v3
    const/4 v3, 0x2
    invoke-virtual {p0, v2, v3}, Landroid/app/Activity;->requestPermissions([Ljava/lang/String;I)V

    # change.putString("lines", lines).putLong("since", now).apply()
    :keep
    const-string v2, "lines"
    invoke-interface {v1, v2, p1}, Landroid/content/SharedPreferences$Editor;->putString(Ljava/lang/String;Ljava/lang/String;)Landroid/content/SharedPreferences$Editor;
    invoke-static {}, Ljava/lang/System;->currentTimeMillis()J
    move-result-wide v4
    const-string v2, "since"
    invoke-interface {v1, v2, v4, v5}, Landroid/content/SharedPreferences$Editor;->putLong(Ljava/lang/String;J)Landroid/content/SharedPreferences$Editor;
    invoke-interface {v1}, Landroid/content/SharedPreferences$Editor;->apply()V
    invoke-static {p0, p1, v4, v5}, Lorg/gastrolume/game/Reminder;->arrange(Landroid/content/Context;Ljava/lang/String;J)V
    return-void
.end method

# The phone's alarms for these lines, whose seconds count since that time.
.method private static arrange(Landroid/content/Context;Ljava/lang/String;J)V
    .registers 20
    move-object/from16 v14, p0

    # manager.createNotificationChannel(new NotificationChannel("reminders", appName, IMPORTANCE_DEFAULT))
    const-string v0, "notification"
    invoke-virtual {v14, v0}, Landroid/content/Context;->getSystemService(Ljava/lang/String;)Ljava/lang/Object;
    move-result-object v0
    check-cast v0, Landroid/app/NotificationManager;
    new-instance v1, Landroid/app/NotificationChannel;
    const-string v2, "reminders"
    const-string v3, "Gastrolume"
    const/4 v4, 0x3
    invoke-direct {v1, v2, v3, v4}, Landroid/app/NotificationChannel;-><init>(Ljava/lang/String;Ljava/lang/CharSequence;I)V
    invoke-virtual {v0, v1}, Landroid/app/NotificationManager;->createNotificationChannel(Landroid/app/NotificationChannel;)V

    const-string v0, "alarm"
    invoke-virtual {v14, v0}, Landroid/content/Context;->getSystemService(Ljava/lang/String;)Ljava/lang/Object;
    move-result-object v0
    check-cast v0, Landroid/app/AlarmManager;
    move-object/from16 v1, p1
    const-string v2, "\n"
    invoke-virtual {v1, v2}, Ljava/lang/String;->split(Ljava/lang/String;)[Ljava/lang/String;
    move-result-object v1

    # for (int i = 0; i < 32; ++i): the places of the former list are cleared, too
    const/4 v2, 0x0
    :next
    const/16 v3, 0x20
    if-ge v2, v3, :done
    new-instance v3, Landroid/content/Intent;
    const-class v4, Lorg/gastrolume/game/Reminder;
    invoke-direct {v3, v14, v4}, Landroid/content/Intent;-><init>(Landroid/content/Context;Ljava/lang/Class;)V
    const/4 v5, 0x0
    array-length v4, v1
    if-ge v2, v4, :ready
    aget-object v4, v1, v2
    const-string v6, "\t"
    invoke-virtual {v4, v6}, Ljava/lang/String;->split(Ljava/lang/String;)[Ljava/lang/String;
    move-result-object v4
    array-length v6, v4
    const/4 v7, 0x4
    if-ne v6, v7, :ready
    move-object v5, v4
    const-string v6, "title"
    const/4 v7, 0x2
    aget-object v7, v5, v7
    invoke-virtual {v3, v6, v7}, Landroid/content/Intent;->putExtra(Ljava/lang/String;Ljava/lang/String;)Landroid/content/Intent;
    const-string v6, "text"
    const/4 v7, 0x3
    aget-object v7, v5, v7
    invoke-virtual {v3, v6, v7}, Landroid/content/Intent;->putExtra(Ljava/lang/String;Ljava/lang/String;)Landroid/content/Intent;
    :ready
    # pending = PendingIntent.getBroadcast(app, i, intent, FLAG_UPDATE_CURRENT | FLAG_IMMUTABLE)
    const/high16 v4, 0xc000000
    invoke-static {v14, v2, v3, v4}, Landroid/app/PendingIntent;->getBroadcast(Landroid/content/Context;ILandroid/content/Intent;I)Landroid/app/PendingIntent;
    move-result-object v9
    invoke-virtual {v0, v9}, Landroid/app/AlarmManager;->cancel(Landroid/app/PendingIntent;)V
    add-int/lit8 v2, v2, 0x1
    if-eqz v5, :next

    # when = since + 1000 * seconds; late = now - when
    const/4 v3, 0x0
    aget-object v3, v5, v3
    invoke-static {v3}, Ljava/lang/Long;->parseLong(Ljava/lang/String;)J
    move-result-wide v10
    const-wide/16 v12, 0x3e8
    mul-long/2addr v10, v12
    move-wide/from16 v12, p2
    add-long/2addr v10, v12
    const/4 v3, 0x1
    aget-object v3, v5, v3
    const-string v4, "1"
    invoke-virtual {v3, v4}, Ljava/lang/String;->equals(Ljava/lang/Object;)Z
    move-result v3
    invoke-static {}, Ljava/lang/System;->currentTimeMillis()J
    move-result-wide v12
    sub-long v6, v12, v10
    const-wide/16 v4, 0x0
    cmp-long v8, v6, v4
    if-lez v8, :coming

    # It was due while the phone was off. Only a daily one comes again: when = now - late % day + day
    if-eqz v3, :next
    const-wide/32 v4, 0x5265c00
    rem-long/2addr v6, v4
    sub-long v10, v12, v6
    add-long/2addr v10, v4

    :coming
    move-object v4, v0
    const/4 v5, 0x0
    move-wide v6, v10
    if-nez v3, :daily
    invoke-virtual {v4, v5, v6, v7, v9}, Landroid/app/AlarmManager;->set(IJLandroid/app/PendingIntent;)V
    goto :next
    :daily
    move-object v10, v9
    const-wide/32 v8, 0x5265c00
    invoke-virtual/range {v4 .. v10}, Landroid/app/AlarmManager;->setRepeating(IJJLandroid/app/PendingIntent;)V
    goto :next
    :done
    return-void
.end method

.method public onReceive(Landroid/content/Context;Landroid/content/Intent;)V
    .registers 9
    # A phone that starts anew has forgotten its alarms.
    invoke-virtual {p2}, Landroid/content/Intent;->getAction()Ljava/lang/String;
    move-result-object v0
    if-eqz v0, :due
    const-string v0, "reminders"
    const/4 v1, 0x0
    invoke-virtual {p1, v0, v1}, Landroid/content/Context;->getSharedPreferences(Ljava/lang/String;I)Landroid/content/SharedPreferences;
    move-result-object v0
    const-string v1, "lines"
    const-string v2, ""
    invoke-interface {v0, v1, v2}, Landroid/content/SharedPreferences;->getString(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;
    move-result-object v1
    const-string v2, "since"
    const-wide/16 v4, 0x0
    invoke-interface {v0, v2, v4, v5}, Landroid/content/SharedPreferences;->getLong(Ljava/lang/String;J)J
    move-result-wide v4
    invoke-static {p1, v1, v4, v5}, Lorg/gastrolume/game/Reminder;->arrange(Landroid/content/Context;Ljava/lang/String;J)V
    return-void

    # A touch opens the game where it stands.
    :due
    new-instance v0, Landroid/content/Intent;
    const-class v1, Lorg/gastrolume/game/Main;
    invoke-direct {v0, p1, v1}, Landroid/content/Intent;-><init>(Landroid/content/Context;Ljava/lang/Class;)V
    const/4 v1, 0x0
    const/high16 v2, 0x4000000
    invoke-static {p1, v1, v0, v2}, Landroid/app/PendingIntent;->getActivity(Landroid/content/Context;ILandroid/content/Intent;I)Landroid/app/PendingIntent;
    move-result-object v0

    new-instance v1, Landroid/app/Notification$Builder;
    const-string v2, "reminders"
    invoke-direct {v1, p1, v2}, Landroid/app/Notification$Builder;-><init>(Landroid/content/Context;Ljava/lang/String;)V
    invoke-virtual {v1, v0}, Landroid/app/Notification$Builder;->setContentIntent(Landroid/app/PendingIntent;)Landroid/app/Notification$Builder;
    const-string v2, "title"
    invoke-virtual {p2, v2}, Landroid/content/Intent;->getStringExtra(Ljava/lang/String;)Ljava/lang/String;
    move-result-object v2
    invoke-virtual {v1, v2}, Landroid/app/Notification$Builder;->setContentTitle(Ljava/lang/CharSequence;)Landroid/app/Notification$Builder;
    const-string v2, "text"
    invoke-virtual {p2, v2}, Landroid/content/Intent;->getStringExtra(Ljava/lang/String;)Ljava/lang/String;
    move-result-object v2
    invoke-virtual {v1, v2}, Landroid/app/Notification$Builder;->setContentText(Ljava/lang/CharSequence;)Landroid/app/Notification$Builder;
    const/4 v2, 0x1
    invoke-virtual {v1, v2}, Landroid/app/Notification$Builder;->setAutoCancel(Z)Landroid/app/Notification$Builder;
    invoke-virtual {p1}, Landroid/content/Context;->getResources()Landroid/content/res/Resources;
    move-result-object v2
    const-string v3, "dome"
    const-string v4, "drawable"
    invoke-virtual {p1}, Landroid/content/Context;->getPackageName()Ljava/lang/String;
    move-result-object v5
    invoke-virtual {v2, v3, v4, v5}, Landroid/content/res/Resources;->getIdentifier(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)I
    move-result v2
    invoke-virtual {v1, v2}, Landroid/app/Notification$Builder;->setSmallIcon(I)Landroid/app/Notification$Builder;
    invoke-virtual {v1}, Landroid/app/Notification$Builder;->build()Landroid/app/Notification;
    move-result-object v1

    const-string v0, "notification"
    invoke-virtual {p1, v0}, Landroid/content/Context;->getSystemService(Ljava/lang/String;)Ljava/lang/Object;
    move-result-object v0
    check-cast v0, Landroid/app/NotificationManager;
    const/4 v2, 0x1
    invoke-virtual {v0, v2, v1}, Landroid/app/NotificationManager;->notify(ILandroid/app/Notification;)V
    return-void
.end method
