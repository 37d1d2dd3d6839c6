# Changes every setting once, and opens every document.
wait "ACCEPT AND PLAY"
tap "ACCEPT AND PLAY"
wait "PLAY AS GUEST"
tap "PLAY AS GUEST"
wait "QUICK MATCH"
wait "INDIA"
tap Settings
wait Tabs/Controls/On
tap Batting/Swipe
tap Bowling/Meters
tap Vibration/Switch
tap "GRAPHICS"
wait Tabs/Graphics/On
expect Quality/Value "HIGH"
tap Quality/More
expect Quality/Value "ULTRA"
tap Quality/Less
tap Quality/Less
expect Quality/Value "MEDIUM"
tap "SOUND"
wait Tabs/Audio/On
tap Effects/Switch
tap Commentary/Switch
tap Track/Choice
wait Track/Choice/List
key escape
gone Track/Choice/List
tap Shuffle/Switch
tap Music/Switch
tap "INFORMATION"
wait Tabs/Info/On
tap Support/Open
tap Terms/Open
wait Reader
expect Reader "for fun"
tap Reader/Panel/Close
gone Reader
tap Privacy/Open
expect Reader "On this device."
key escape
gone Reader
tap Documents/Open
wait "SUPPLEMENTAL TERMS"
tap "SUPPLEMENTAL TERMS"
expect Reader "Rented things"
tap Reader/Panel/Close
gone Reader
tap "PRIVACY ADDENDUM"
expect Reader "Children"
tap Reader/Panel/Close
gone Reader
tap Close
gone "SUPPLEMENTAL TERMS"
key escape
wait "QUICK MATCH"
