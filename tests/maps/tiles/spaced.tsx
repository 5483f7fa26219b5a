<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="spaced" tilewidth="16" tileheight="16" spacing="2" margin="3" tilecount="2" columns="2">
 <image source="spaced.png" trans="ff00ff" width="40" height="22"/>
</tileset>
